import {
  ColorMatrixFilter as PixiColorMatrixFilter, defaultFilterVert, Filter as PixiFilter, type FilterSystem, GlProgram,
  Matrix, type RenderSurface, Sprite, Texture, UniformGroup,
} from 'pixi.js';
import { EngineObject } from '../Dispatcher.ts';
import { own, screen } from './own.ts';

/** Changes how an object is drawn, not how it is touched. One filter may sit on many objects. */
export abstract class Filter extends EngineObject {
  #pixi: PixiFilter | undefined;

  /** Made when it is first drawn: without a browser there are no shaders. */
  get [own](): PixiFilter {
    if (!this.#pixi) {
      this.#pixi = this.make();
      // as sharp as what is around it
      this.#pixi.resolution = 'inherit';
    }
    return this.#pixi;
  }

  protected abstract make(): PixiFilter;
}

/**
 * Four rows (red, green, blue, alpha out) of red, green, blue, alpha in and an offset from 0 to
 * 255, for colours that are not multiplied by alpha.
 */
export class ColorMatrixFilter extends Filter {
  constructor(readonly matrix: readonly number[]) {
    super();
  }

  protected override make() {
    const filter = new PixiColorMatrixFilter();
    filter.matrix = this.matrix.map((value, i) => (i % 5 === 4 ? value / 255 : value)) as typeof filter.matrix;
    return filter;
  }
}

/**
 * Draws a picture by a function of its own texture, written in GLSL: `vec4 colour(vec2 at)`, where `at`
 * runs from 0 to 1 over the picture and `picture(vec2 at)` reads it. The uniforms are floats of
 * their names, read at every drawing. The picture needs a texture of its own, not one of a sheet.
 *
 *   new ShaderFilter('vec4 colour(vec2 at) { return picture(fract(at - vec2(time, 0.0))); }', { time: 0 });
 */
export class ShaderFilter extends Filter {
  constructor(readonly fragment: string, readonly uniforms: Record<string, number>) {
    super();
  }

  protected override make() {
    return new PictureShader(this.fragment, this.uniforms);
  }
}

/** The filter's own region of the screen only says where to draw; colours come from the texture. */
class PictureShader extends PixiFilter {
  readonly #toPicture = new Matrix();
  readonly #values: UniformGroup;

  constructor(fragment: string, private readonly source: Record<string, number>) {
    const names = Object.keys(source);
    const values = new UniformGroup({
      uToPicture: { value: new Matrix(), type: 'mat3x3<f32>' },
      uShown: { value: new Float32Array(4), type: 'vec4<f32>' },
      uOpacity: { value: 1, type: 'f32' },
      ...Object.fromEntries(names.map((name) => [name, { value: source[name], type: 'f32' }])),
    });
    super({
      glProgram: GlProgram.from({
        vertex: defaultFilterVert,
        fragment: `
          in vec2 vTextureCoord;
          out vec4 finalColor;
          uniform sampler2D uPicture;
          uniform mat3 uToPicture;
          uniform vec4 uShown;
          uniform float uOpacity;
          ${names.map((name) => `uniform float ${name};`).join('\n')}
          vec4 picture(vec2 at) { return texture(uPicture, at); }
          ${fragment}
          void main() {
            vec2 at = (uToPicture * vec3(vTextureCoord, 1.0)).xy;
            bool isOutside = at != clamp(at, uShown.xy, uShown.zw);
            finalColor = isOutside ? vec4(0.0) : colour(at) * uOpacity;
          }`,
        name: 'picture-shader',
      }),
      // what is named here is bound; another texture takes its place at each drawing
      resources: { values, uPicture: Texture.EMPTY.source },
    });
    this.#values = values;
  }

  override apply(system: FilterSystem, input: Texture, output: RenderSurface, clear: boolean) {
    // drawn again next time, whatever else has changed
    screen.moving = true;
    const container = (system as unknown as { _activeFilterData: { container: unknown } })._activeFilterData.container;
    if (!(container instanceof Sprite)) return;
    const { uniforms } = this.#values;
    Object.assign(uniforms, this.source);
    const { frame, source } = container.texture;
    const left = frame.x / source.width;
    const top = frame.y / source.height;
    const width = frame.width / source.width;
    const height = frame.height / source.height;
    // a picture that is cut shows a part of its texture
    uniforms.uToPicture = system.calculateSpriteMatrix(this.#toPicture, container).scale(width, height).translate(left, top);
    uniforms.uShown = new Float32Array([left, top, left + width, top + height]);
    uniforms.uOpacity = container.getGlobalAlpha(true);
    this.#values.update();
    this.resources.uPicture = source;
    system.applyFilter(this, input, output, clear);
  }
}

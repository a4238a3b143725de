import type { Bitmap } from '../../engine/display/Bitmap.ts';
import { Clip, type ClipData, ClipFactory } from '../../engine/animation/Clip.ts';
import { Container } from '../../engine/display/Container.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { resources } from '../../engine/resources/resources.ts';
import { platform } from '../PlatformAdapter.ts';
import { LoginUtil } from '../LoginUtil.ts';

const WIDTH = 720;
const STRIP_HEIGHT = 149;
const LABEL = { width: 400, y: 8, size: 22 };
const ORNAMENT = { distance: 140, y: 9 };
const TRACK = { x: 28, y: 38 };
const FILL = { x: 92, y: 47, height: 27, minWidth: 5 };
/** The glow's group goes with the bar; `end` is where the bar ends in it. */
const GLOW = { offset: 142, end: 41, y: 60 };
const COG = { x: 50, y: 60 };
/** Fingers need more of the first line than its letters. */
const LINES = { size: 20, clearCache: { y: 66, height: 64 }, noticeY: 116 };

/** What the login screen shows while the game loads; the game moves it. */
export class LoadingBar extends Group {
  /** Cuts the bar to the progress. */
  readonly loadProcess = Object.assign(new Rect(), { x: FILL.x, y: FILL.y, width: FILL.minWidth, height: FILL.height });
  readonly loadLabel = Object.assign(new Label(LoginUtil.tr(9)), {
    ...LABEL, horizontalCenter: 0, textColor: 0xffffff, textAlign: 'center' as const,
  });
  /** The glow on the bar's end. */
  readonly loadEffectGrp = Object.assign(new Container(), { y: GLOW.y, blendMode: 'add' as const });

  constructor() {
    super();
    this.width = WIDTH;
    this.height = STRIP_HEIGHT;
    this.#picture('dl_img_hd_png', 0, 0);
    this.#picture('dl_bar_dujdd_png', TRACK.x, TRACK.y);
    const fill = this.#picture('dl_bar_dujd_png', FILL.x, FILL.y);
    fill.mask = this.loadProcess;
    const left = this.#picture('jj_img_hw_png', 0, ORNAMENT.y);
    left.x = WIDTH / 2 - ORNAMENT.distance - left.width;
    const right = this.#picture('jj_img_hw_png', WIDTH / 2 + ORNAMENT.distance + left.width, ORNAMENT.y);
    right.scaleX = -1;
    const light = this.loadEffectGrp.addChild(LoginUtil.createBitmapByName('dl_img_fg'));
    light.x = GLOW.end - light.width / 2;
    light.y = -light.height / 2;
    const clearCache = Object.assign(this.#line(0), LINES.clearCache, { verticalAlign: 'middle' as const });
    clearCache.textFlow = LoginUtil.tr2(8);
    clearCache.on(TOUCH_TAP, this.doClearCache, this);
    Object.assign(this.#line(LINES.noticeY), { text: LoginUtil.getLoadNoticeText(), touchEnabled: false });
    this.addChild(this.loadProcess);
    this.addChild(this.loadEffectGrp);
    this.addChild(this.loadLabel);
    this.setProcess(0);
    void this.#animate('dljm_mc_jdt_chilun', (cog) => this.addChild(Object.assign(cog, COG)));
    void this.#animate('dljm_mc_jdt_guangd', (glow) => {
      this.loadEffectGrp.addChild(Object.assign(glow, { x: GLOW.end, blendMode: 'add' as const }));
    });
  }

  /** The length of the bar in pixels. */
  setProcess(width: number) {
    this.loadProcess.width = Math.max(FILL.minWidth, width);
    this.loadEffectGrp.x = this.loadProcess.width - this.loadProcess.x + GLOW.offset;
  }

  doClearCache(): void {
    console.log('do clear cache...');
    platform.clearCache();
  }

  #picture(key: string, x: number, y: number): Bitmap {
    return this.addChild(Object.assign(LoginUtil.createBitmapByName(key), { x, y }));
  }

  #line(y: number) {
    return this.addChild(Object.assign(new Label(), { y, size: LINES.size, horizontalCenter: 0 }));
  }

  async #animate(name: string, add: (clip: Clip) => void) {
    const [file, texture] = await Promise.all([resources.load(`${name}_json`), resources.load(`${name}_png`)]);
    const data: ClipData | undefined = file && texture && new ClipFactory(file, texture).clipData('ani');
    if (!data) {
      console.warn('login resource load error...', name);
      return;
    }
    const clip = new Clip(data);
    add(clip);
    clip.play(-1);
  }
}

import { type Ease, ease, stopTweens, tween } from '../animation/tweens.ts';
import type { XmlElement } from './xml.ts';

/**
 * Moves a part of a skin:
 * `<animation id="aniUp" target="imgUp" loop="true"><set alpha="0"/><to alpha="1" ms="300" ease="backOut"/></animation>`
 * The steps are those of a tween: `set`, `to` and `wait`.
 */
export class SkinAnimation {
  constructor(private readonly element: XmlElement, private readonly findPart: (id: string) => unknown) {}

  /** From the start. */
  play() {
    const { target, loop, times } = Object.fromEntries(this.element.attributes);
    const part = this.findPart(target ?? '') as Record<string, any> | undefined;
    if (!part) {
      console.error(`An animation has no part "${target}" to move`);
      return;
    }
    this.stop();
    const chain = tween(part, { loop: loop === 'true', times: times === undefined ? undefined : Number(times) });
    for (const { name, attributes } of this.element.children) {
      const { ms = '0', ease: way = 'linear', ...rest } = Object.fromEntries(attributes);
      const props = Object.fromEntries(Object.entries(rest).map(([key, value]) => [key, Number(value)]));
      if (name === 'set') chain.set(props);
      else if (name === 'to') chain.to(props, Number(ms), (ease as Record<string, Ease>)[way]);
      else if (name === 'wait') chain.wait(Number(ms));
      else console.error(`An animation has no step <${name}>`);
    }
  }

  /** Leaves the part as it stands. */
  stop() {
    const target = this.element.attributes.find(([name]) => name === 'target')?.[1];
    const part = this.findPart(target ?? '');
    if (part) stopTweens(part);
  }
}

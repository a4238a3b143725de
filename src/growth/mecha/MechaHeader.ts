import { EventMgr } from '../../boot/EventMgr.ts';
import { i18n } from '../../core/i18n.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { RESIZED } from '../../engine/events.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';
import { HeroStarItemRenderer } from '../../ui/hero/HeroStarItemRenderer.ts';
import { MechaConfig } from './MechaConfig.ts';
import { MechaEvent } from './mechaKinds.ts';
import type { MechaVo } from './MechaModel.ts';
import { MechaUtils } from './MechaUtils.ts';

const LEVEL = 1662;
const PLACES = 5;
/** They end before the broadest shoulder. */
const STAR_SCALE = 0.85;
/** On tall pages its guns stay below its stars and score; lower ones have it beside them. */
const WORDS = 170;
const LEAST = 460;

export interface MechaHeader extends Skins.MechaHeaderSkin {}

/** A mecha in its light: name, level, stars, score and the machine itself. */
export class MechaHeader extends Component {
  readonly #stars = new HeroStarItemRenderer();
  readonly #figure = new HeroFigure();
  #id = 0;
  /** How much of its room it takes. */
  #size = 1;

  constructor() {
    super();
    this.skinName = 'skins.MechaHeaderSkin';
  }

  show(mecha: MechaVo): void {
    this.#id = mecha.id;
    const { name, quality, skin, interfacesc } = MechaConfig.getMechaBaseVo(mecha.tid)!;
    ColorUtils.setTextColorByQuality(this.labName, name, quality);
    this.labLv.text = i18n(LEVEL, mecha.lv ?? 0);
    this.#stars.updateStar(mecha.sr ?? 0, PLACES, STAR_SCALE, new HorizontalLayout({ gap: 0 }));
    this.scoreBit.text = BigNumUtils.format(MechaUtils.getMechaScore(mecha.id));
    this.#size = interfacesc;
    this.#figure.show(skin);
    this.#fit();
  }

  /** Those beside it. */
  expect(...mechas: (MechaVo | undefined)[]): void {
    void this.#figure.expect(...mechas.map((mecha) => mecha && MechaConfig.getMechaBaseVo(mecha.tid)?.skin));
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpStar.addChild(this.#stars);
    this.skinGrp.addChild(this.#figure);
    this.skinGrp.on(RESIZED, this.#fit, this);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    for (const event of Object.values(MechaEvent)) EventMgr.inst.on(event, this.#cheer, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    for (const event of Object.values(MechaEvent)) EventMgr.inst.remove(event, this.#cheer, this);
  }

  /** On a slow line another one may have taken its place. */
  #cheer({ data }: { data?: unknown }) {
    if (data === this.#id) this.#figure.cheer();
  }

  #fit() {
    const { width, height } = this.skinGrp;
    this.#figure.fit({ width, height: Math.max(LEAST, height - WORDS) }, this.#size);
    this.#figure.y = height;
  }
}

registerSkinClass('MechaHeader', MechaHeader);

import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr2 } from '../../core/i18n.ts';
import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ImpartSide } from './HeroModuleConst.ts';
import { HeroModuleViewModel, type ModuleAttrData, type ModuleImpartData } from './HeroModuleViewModel.ts';

const KINDS = { 1: 8048, 2: 8049 } as const;

export interface ModuleAttrItem extends Skins.ModuleAttrItemSkin {}

/** A line of an attribute: how good it is, for which camp, and how much. */
export class ModuleAttrItem extends Component {
  attribute: number | undefined;

  constructor(skinName: 'skins.ModuleAttrItemSkin' | 'skins.ModuleAddSelAttrItemTSkin' = 'skins.ModuleAttrItemSkin') {
    super();
    this.skinName = skinName;
  }

  setData({ id, value, type, isShow, lv, campSource }: ModuleAttrData): this {
    this.attribute = id;
    const model = HeroModuleViewModel.getInst();
    this.labType.text = isShow ? i18n(KINDS[type]) : '';
    this.labType.visible = this.labType.inLayout = isShow;
    this.imgLv.source = type === 2 ? model.getQuatyImgByLv(lv) : undefined;
    this.imgLv.visible = this.imgLv.inLayout = type === 2;
    this.imgCamp.source = campSource;
    this.labAttr.textFlow = tr2(model.getAttrStr(id, value));
    return this;
  }
}

export interface ModuleAddSelAttrItem extends Skins.ModuleAddSelAttrItemTSkin {}

/** The same line to be chosen for the exchange of attributes. */
export class ModuleAddSelAttrItem extends ModuleAttrItem {
  constructor() {
    super('skins.ModuleAddSelAttrItemTSkin');
  }

  override setData(line: ModuleImpartData): this {
    super.setData(line);
    this.imgDg.visible = line.isSel;
    const event = line.impartType === ImpartSide.SOURCE ? GameEvent.MODULE_PADDATTRIDX : GameEvent.MODULE_BADDATTRIDX;
    const click = this.grpDg.getComponent(Click) ?? this.grpDg.addComponent(Click);
    click.trigger = () => EventMgr.inst.event(event, { idx: line.index });
    return this;
  }
}

/** Fills a group with lines. Those about the same attributes stay where the player has scrolled them, others begin at the top. */
export function listAttrs(group: Group, lines: readonly ModuleAttrData[], scale = 1): void {
  const shown = group.children as unknown as readonly ModuleAttrItem[];
  if (shown.length === lines.length && lines.every(({ id }, place) => shown[place].attribute === id)) {
    lines.forEach((line, place) => shown[place].setData(line));
    return;
  }
  group.removeChildren();
  group.scrollV = 0;
  for (const line of lines) group.addChild(Object.assign(new ModuleAttrItem().setData(line), { scaleX: scale, scaleY: scale }));
}

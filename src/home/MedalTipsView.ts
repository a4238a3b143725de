import { EventMgr } from '../boot/EventMgr.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { i18n } from '../core/i18n.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { byTheWay } from '../core/socket.ts';
import { services } from '../core/services.ts';
import { keyValues } from '../core/tables/keyValues.ts';
import { user } from '../core/user.ts';
import { Component } from '../engine/components/Component.ts';
import { observer } from '../engine/state.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { ObserverBehavior } from '../framework/behaviors/ObserverBehavior.ts';

interface PassLevel {
  id: number;
  level: number;
  /** The level whose reward is announced. */
  tipscond?: number;
  /** Items and counts, the main one first. */
  supreward?: string;
}

const Text = { bought: 1221, toBuy: 1220 } as const;
const BOUGHT = 1;

export interface MedalTipsView extends Skins.MedalTipsViewSkin {}

/** Tells which reward of the season pass is near. Closed once, it never comes again for that level. */
export class MedalTipsView extends Component {
  constructor() {
    super();
    this.skinName = 'skins.MedalTipsViewSkin';
    this.touchEnabled = this.visible = false;
    this.closeBtn.taps = 'exit';
    this.closeBtn.addComponent(Click).trigger = () => this.clickFunc();
    this.addComponent(ObserverBehavior);
  }

  clickFunc(): void {
    if (!this.visible) return;
    const level = currentLevel();
    if (level?.tipscond && !wasShown(level)) byTheWay(() => user.medal.showSet(String(level.id)));
    this.visible = false;
  }

  protected override enteredStage(): void {
    super.enteredStage();
    EventMgr.inst.on(GameEvent.OPEN_MEDAL_VIEW, this.clickFunc, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    EventMgr.inst.remove(GameEvent.OPEN_MEDAL_VIEW, this.clickFunc, this);
  }

  @observer protected updateView(): void {
    const level = currentLevel();
    const target = level?.tipscond && !wasShown(level) ? levelRow(level.tipscond) : undefined;
    const [award] = keyValues.toPairList(target?.supreward);
    const item = award && ItemConfig.getData(award.k);
    this.visible = item !== undefined;
    if (!item) return;
    const text = user.medal.baceBuy === BOUGHT ? Text.bought : Text.toBuy;
    this.descTxt.text = i18n(text, target!.level - level!.level, item.name, award.v);
  }
}

const levelRow = (wanted: number): PassLevel | undefined =>
  services.medalConfig.warpassInitMap(user.medal.pv).find(({ level }: PassLevel) => level === wanted);
const currentLevel = () => levelRow(user.medal.l);
const wasShown = ({ id }: PassLevel) => user.medal.hs.includes(String(id));

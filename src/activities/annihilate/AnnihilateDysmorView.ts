import { MCComponent } from '../../core/clips/MCComponent.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { RESIZED } from '../../engine/events.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/ChanceGrid.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { AnnihilateDysmorBossItem } from './AnnihilateDysmorBossItem.ts';
import { AnnihilateDysmorViewModel } from './AnnihilateDysmorViewModel.ts';
import { AnnihilateHurtAwardItem, openShotBox } from './AnnihilateHurtAwardItem.ts';
import { RangeTarget } from './RangeTarget.ts';

const Text = { tips: [7802, 7803, 7804], shoot: 7814, destroyed: 7829, crazy: 7827, owned: 401 } as const;
const OWNED = { size: 18, textColor: 14866876 };
const KILL_BOX = 'i1010027_png';
const SHOT = { clip: 'qmyx_mc_sjgx', x: [133, 283], y: [310, 450], apart: 200, burst: 4 } as const;
/** It fills the width. */
const LARGEST = 1.28;
const BLINK_MS = 300;
const GUN = 'com_gun_wav';

const between = ([from, to]: readonly [number, number]) => from + Math.random() * (to - from);

export interface AnnihilateDysmorView extends Skins.AnnihilateDysmorViewSkin {}

/** The range: choose a machine and shoot. */
@UIDef([
  'skins.AnnihilateDysmorViewSkin', 'skins.AnnihilateDysmorBossItemSkin', 'skins.AnnihilateHurtAwardItemSkin', 'skins.ProgressBarSkin',
])
export class AnnihilateDysmorView extends Fragment {
  readonly #model = AnnihilateDysmorViewModel.getInst();
  readonly #bosses = new Map<number, AnnihilateDysmorBossItem>();
  #killBox: AnnihilateHurtAwardItem | undefined;
  readonly #target = new RangeTarget();

  override onCreateView(): void {
    super.onCreateView();
    this.grpDragon.addChild(this.#target);
    this.grpRange.on(RESIZED, this.#fit, this);
    this.grpTouch.taps = 'step';
    this.grpTouch.addComponent(Click).trigger = () => this.onShoot();
    this.grpProp.addComponent(Click).trigger = () => this.#model.hasNotEnthoughProp();
    this.tick.addComponent(Click).trigger = () => this.#model.onCheck();
    this.tick.updateName(i18n(Text.crazy));
    [this.labTips1, this.labTips2, this.labTips3].forEach((label, place) => {
      label.text = i18n(Text.tips[place]);
    });
    Object.assign(this.labHas, OWNED, { text: i18n(Text.owned) });
  }

  override open(): void {
    super.open();
    void this.#model.reqUpdateBsHp();
    this.grpBoss.removeChildren();
    this.#bosses.clear();
    for (const boss of Object.values(this.#model.anniBsDatas)) {
      const card = this.grpBoss.addChild(Object.assign(new AnnihilateDysmorBossItem(), { data: boss }));
      card.addComponent(Click).trigger = () => this.#select(boss.id);
      this.#bosses.set(boss.id, card);
    }
    const [first] = this.#bosses.keys();
    if (first !== undefined) this.#select(first);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    for (const card of this.#bosses.values()) card.removeComponent(Click);
    this.#target.clear();
    this.grpEff.removeChildren();
  }

  @UIUtils.limiter(SHOT.apart)
  onShoot(): Promise<void> | undefined {
    const { anniBsDatas, curSelBossIdx, ammo, isCrazyShoot } = this.#model;
    const boss = anniBsDatas[curSelBossIdx ?? 0];
    if (!boss) return undefined;
    // a wreck takes no ammunition; what says so stands below it
    if (boss.curShootValue >= boss.sumHp) {
      stopTweens(this.labTips4);
      tween(this.labTips4).set({ alpha: 0 }).to({ alpha: 1 }, BLINK_MS);
      return undefined;
    }
    if (ammo > 0) {
      this.#showShot();
      if (isCrazyShoot) App.TimerMgr.doTimer(SHOT.apart, SHOT.burst, () => this.#showShot(), this);
    }
    return this.#model.reqShoot(boss.id);
  }

  @observer protected drawBoss(): void {
    const all = this.#model.anniBsDatas;
    const boss = all[this.#model.curSelBossIdx ?? 0];
    if (!boss) return;
    const { curShootValue, sumHp, bsImgDes, awardArr, skillAward, skillBoxState } = boss;
    for (const [id, card] of this.#bosses) {
      if (all[id]) card.data = all[id];
      card.select(id === boss.id);
    }
    this.barHp.setProgressValue(curShootValue, sumHp);
    this.#target.isWreck = curShootValue >= sumHp;
    this.labTips4.text = i18n(curShootValue < sumHp ? Text.shoot : Text.destroyed);
    this.bsImgDes.source = bsImgDes;
    this.grpAward.showChances(awardArr);
    this.#killBox ??= this.grpSkillBox.addChild(new AnnihilateHurtAwardItem());
    this.#killBox.show({ award: skillAward, state: skillBoxState, boxSource: KILL_BOX });
  }

  @observer protected drawBoxes(): void {
    const boxes = this.#model.anniTotalBoxDatas;
    const { sumShoots } = this.#model.getModel();
    this.labShootNum.text = sumShoots;
    this.barHurt.showSteps(
      sumShoots, boxes.map(({ value, boxSource, state }) => ({ at: value, icon: boxSource, state })),
      (_step, place) => openShotBox(boxes[place]),
    );
  }

  @observer protected drawAmmo(): void {
    const { ammo, isCrazyShoot } = this.#model;
    const { shootId } = this.#model.getModel();
    this.imgProp.source = shootId ? ItemConfig.getData(shootId)?.icon : undefined;
    this.labProp.text = BigNumUtils.format(ammo);
    this.tick.updateSelect(isCrazyShoot);
  }

  /** On tall phones the machine is larger. */
  #fit() {
    const { grpRange: { height }, grpView } = this;
    const scale = Math.min(height / grpView.height, LARGEST);
    Object.assign(grpView, { y: height / 2, scaleX: scale, scaleY: scale });
  }

  #select(id: number) {
    const { dragonId, curShootValue, sumHp } = this.#model.anniBsDatas[id]!;
    this.#target.show(dragonId, curShootValue >= sumHp);
    this.#model.setCurSelBsIdx(id);
  }

  #showShot() {
    const [x, y] = [between(SHOT.x), between(SHOT.y)];
    const { x: foot, y: ground, scaleX } = this.grpDragon;
    this.#target.hit((x - foot) / scaleX, (y - ground) / scaleX);
    Object.assign(this.grpEff, { x, y });
    const flash = MCComponent.obtain(SHOT.clip, 1);
    flash.movieClip.blendMode = 'add';
    this.grpEff.addChild(flash.movieClip);
    App.SoundMgr.playEffectMusic(GUN);
  }
}

import { action, computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { boxesFor, broughtBy } from '../../core/items/boxes.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { Attribute } from '../../core/values/Attribute.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import type { TextFlow, TextStyle } from '../../engine/text/markup.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { bestSpare, compareGrades } from './bestSpare.ts';
import { Equip } from './Equip.ts';
import { EquipConfig } from './EquipConfig.ts';
import { EquipWearOpt } from './EquipConst.ts';
import { membersOf, type SuitRow } from './EquipSuit.ts';
import type { EquipVo, Uid } from './EquipVo.ts';

export const { YELLOW_LIGHT, _YELLOW_LIGHT } = TextColor;
/** For lines of a suit that don't work yet. */
export const INACTIVE: TextStyle = { textColor: 0xb6b6b6 };
export const SPACER = ' '.repeat(5);
/** For numbers and attributes. */
export const valueStyle: TextStyle = { textColor: YELLOW_LIGHT };

/** A text, and whether its section is known to show. */
export interface Section {
  flow: TextFlow;
  isShown?: boolean;
}

const WEARING = 11;
const LOWEST_PAGE = 4;
const PAGES = [4, 5, 6, 7] as const;
const PAGE_NAMES = [942, 147, 148, 149] as const;
const PAGE_TAB = { normalImg: 'jb_btn_wxz_png', selectImg: 'jb_btn_xz_png', width: 130, height: 50 };
const Text = {
  keepGrowth: 895, takeOver: 21707, leaveIt: 21708,
  level: 882, levelAttr: 883, noLevelAttr: 936, topLevel: 134, next: 885, nextLevel: 886,
  star: 884, starAttr: 937, noStar: 927, topStar: 232, nextStar: 887, smelt: 888, smeltAttr: 889, noSmelt: 928, topSmelt: 136,
} as const;

const attributes = (list: readonly KeyValue[] | string, factor = 1) =>
  Attribute.combineAttr(Attribute.attribute(list, factor), valueStyle, valueStyle, SPACER, '+');
const plain = (text: string) => ({ text });
const value = (text: string) => ({ text, style: valueStyle });
const positions = Object.values(Equip.Suit);

/** Who wears what, what would be better, and what can be composed. */
export class EquipViewModel extends ViewModel {
  equipConfData: SuitRow[] = [];
  @observable accessor curSelComposeIdx: number = LOWEST_PAGE;

  static getInst(): EquipViewModel {
    return singleton(EquipViewModel);
  }

  override init(): void {
    this.equipConfData = TableReader.rows('equip_equipsuit');
  }

  // --- wearing ---

  getHidWear(hero: number): EquipVo[] {
    return user.equip.wears.filter(({ hid }) => hid === hero);
  }

  getSamePosWear(position: number): EquipVo[] {
    return user.equip.wears.filter(({ epos }) => epos === position);
  }

  /** What a piece of a high quality can be turned into. */
  getReplaceAfterEquipment(piece: number): number[] {
    const { quality } = EquipConfig.getSubstituteConfig();
    return this.equipConfData.filter((suit) => suit.quality >= quality).flatMap(membersOf).filter((id) => id !== piece);
  }

  /** Asks whether the growth of the old piece goes over to the new one, if that makes sense. */
  async wear(hero: number, uid: Uid): Promise<void> {
    const piece = user.equip.of(uid);
    if (!piece) return;
    const worn = this.#wornAt(hero, piece.epos);
    const isAsked = worn && worn.config.quality <= piece.config.quality && worn.isCanExtended && !piece.isCanExtended;
    const wear = (flag: number) => user.equip.wear(hero, uid, flag);
    await (isAsked ? askForGrowth(wear) : wear(0));
  }

  sortEquip = (a: EquipVo, b: EquipVo): number => compareGrades(a.grade, b.grade);

  canWearByPos(hero: number, position: number): boolean {
    return !this.#wornAt(hero, position) && user.equip.getOffWear(position).length > 0;
  }

  canWear(hero: number | undefined): boolean {
    return Boolean(hero) && checkSystemOpenCondition(WEARING, false) && positions.some((position) => this.canWearByPos(hero!, position));
  }

  /** The spare piece that is better than what the hero wears. */
  canFastWearByPos(hero: number, position: number): EquipVo | undefined {
    return bestSpare(this.#wornAt(hero, position), user.equip.getOffWear(position), ({ grade }) => grade);
  }

  canFastWear(hero: number): boolean {
    return checkSystemOpenCondition(WEARING, false) && positions.some((position) => this.canFastWearByPos(hero, position));
  }

  fastWearCanExtended(hero: number): boolean {
    return positions.some((position) => {
      const better = this.canFastWearByPos(hero, position);
      return better && !better.isCanExtended && this.#wornAt(hero, position)?.isCanExtended;
    });
  }

  fastWear(hero: number, opt: number): Promise<void> | void {
    const send = (flag: number) => user.equip.fastWear(hero, opt, flag);
    if (opt === EquipWearOpt.TAKE_OFF) return send(0);
    return this.fastWearCanExtended(hero) ? askForGrowth(send) : send(1);
  }

  openSuitActiceView(hid: number, suits: readonly number[]): void {
    void openView('EquipSuitActiveView', { hid, suits: suits.toSorted((a, b) => a - b) });
  }

  // --- composing ---

  get tabEquipComposeData() {
    return PAGES.map((id, place) => ({ id, name: i18n(PAGE_NAMES[place]), tabBtnData: PAGE_TAB }));
  }

  @action setCurSelComposeIdx(page: number): void {
    this.curSelComposeIdx = page;
  }

  /** The suits of the chosen page, each with its members. */
  @computed get equipSuitComposeDatas() {
    const page = this.curSelComposeIdx;
    return this.equipConfData
      .filter(({ quality }) => (page === LOWEST_PAGE ? quality <= page : quality === page))
      .map((suit) => ({ title: suit.name, idArr: membersOf(suit) }));
  }

  @computed get equipComposeTabReds() {
    return PAGES.map((id) => ({ id, redFlag: this.equipSuitComposeTypeRed(id === LOWEST_PAGE ? [2, 3, 4] : [id]) }));
  }

  @computed get equipSuitComposeRed(): boolean {
    return this.equipConfData.some((suit) => this.computedEquipCompose(suit));
  }

  equipSuitComposeTypeRed(qualities: readonly number[]): boolean {
    return this.equipConfData.some((suit) => qualities.includes(suit.quality) && this.computedEquipCompose(suit));
  }

  /** A member can be composed, be it with what one kind of box holds. */
  computedEquipCompose(suit: SuitRow): boolean {
    const muted = user.equip.equipSuitCompTipDatas;
    if ((suit.quality <= LOWEST_PAGE && muted[LOWEST_PAGE]) || muted[suit.quality]) return false;
    return membersOf(suit).some((id) => {
      const { equippatchid, compose } = EquipConfig.of(id)!;
      const missing = BigNumUtils.minus(compose, user.bag.getCount(equippatchid));
      if (Number(missing) <= 0) return true;
      return boxesFor(equippatchid).some((box) => (
        Number(user.bag.getCount(box)) * broughtBy(ItemConfig.getData(box), equippatchid) >= Number(missing)
      ));
    });
  }

  // --- growth in words ---

  strongTextflow(piece: EquipVo): TextFlow {
    const { s } = piece.vo;
    const { upgradeattr } = piece.config;
    const now = s ? attributes(upgradeattr, s) : [];
    return [
      plain(i18n(Text.level)), value(`${s}\n`), plain(i18n(Text.levelAttr)),
      ...(now.length ? now : [plain(i18n(Text.noLevelAttr))]),
      ...(piece.isUpgradeMax ? [plain(`\n(${i18n(Text.topLevel)})`)] : next(i18n(Text.nextLevel), attributes(upgradeattr))),
    ];
  }

  starTextflow(piece: EquipVo): Section {
    const { quality } = piece.config;
    const { star } = piece.vo;
    if (!EquipConfig.star(quality, piece.epos).length) return { flow: [plain(i18n(Text.noStar))] };
    const now = attributes(piece.totalStarAttr(star));
    return {
      isShown: true,
      flow: [
        plain(i18n(Text.star)), value(`${star}\n`), plain(i18n(Text.starAttr)), ...(now.length ? now : [plain(i18n(Text.noStar))]),
        ...(piece.isStarMax ? [plain(`\n(${i18n(Text.topStar)})`)] : next(i18n(Text.nextStar), attributes(piece.starAttr(star + 1)))),
      ],
    };
  }

  smeltTextflow(piece: EquipVo): Section {
    const { sl, se } = piece.vo;
    const row = piece.getSmeltConfig(sl);
    if (!row) return { flow: [plain('')] };
    const now = attributes(piece.smeltAttr(sl, se));
    const progress = piece.isSmeltMax ? `(${i18n(Text.topSmelt)})` : ` (${se}/${row.expmax})`;
    return {
      isShown: true,
      flow: [
        plain(i18n(Text.smelt)), value(`+${sl}${progress}\n`), plain(i18n(Text.smeltAttr)),
        ...(now.length ? now : [plain(i18n(Text.noSmelt))]),
      ],
    };
  }

  #wornAt(hero: number, position: number) {
    return this.getHidWear(hero).find(({ epos }) => epos === position);
  }
}

/** What the next step brings, on a line of its own. */
const next = (name: string, gain: TextFlow): TextFlow => [plain(`\n(${i18n(Text.next, name)}`), ...gain, plain(')')];

/** Who closes the question leaves all as it was. */
function askForGrowth(wear: (flag: number) => unknown) {
  CommonUtils.showCommonTipView({
    tipStr: i18n(Text.keepGrowth), tipAlign: 'center', tipStrVc: -10, tipStrLineH: 10,
    rightBtnStr: i18n(Text.takeOver), okCallBack: () => wear(1), leftBtnStr: i18n(Text.leaveIt), noCallBack: () => wear(0),
  });
}

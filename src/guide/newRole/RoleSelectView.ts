import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { byTheWay } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { AvatarConfig } from '../../heroes/commander/AvatarConfig.ts';
import '../../ui/hero/HeroFigure.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { RoleViewType } from '../../core/kinds/RoleViewType.ts';
import { RoleConst, RoleGender } from './CreateRoleModel.ts';

const { MALE, FEMALE } = RoleGender;

interface Look {
  gender: number;
  /** Its place in the gender's list. */
  image: number;
}

/** What the four portraits stand for. */
const SLOTS: readonly Look[] = [{ gender: MALE, image: 1 }, { gender: FEMALE, image: 0 }, { gender: MALE, image: 0 }, { gender: FEMALE, image: 1 }];
const COST_SCALE = 1.3;

export interface RoleSelectView extends Skins.RoleSelectViewSkin {}

/** The player chooses their looks and name. */
@UIDef(['skins.RoleSelectViewSkin', 'skins.RoleConfirmButtonSkin'], 'UI_Popup_Top')
export class RoleSelectView extends UIView {
  curGender = -1;
  /** The look chosen in each gender's list. */
  curMaleIndex = 1;
  curFeMaleIndex = 0;
  /** The portrait of that look; -1: it has none here. */
  curSelectIndex = 0;
  /** What stood in the field when a name was last put there, or asked for. */
  #given = '';
  /** The name is the one that they bear, or have asked for: it suits every look. */
  #isChosen = false;

  protected override init(): void {
    super.init();
    const { roleSelect } = services;
    const confirming = this.btnConfirm.addComponent(Click);
    [this.btnMale1, this.btnFeMale1, this.btnMale2, this.btnFeMale2].forEach((portrait, slot) => {
      const { gender, image } = SLOTS[slot];
      portrait.source = TableReader.row('skin_base', skinOf(gender, image))?.headicon;
      const choosing = portrait.addComponent(Click);
      // who has confirmed one look gets that one
      choosing.onClickBefore = () => confirming.isMissionCompleted;
      choosing.trigger = () => {
        this.#select(SLOTS[slot]);
        // whoever compares looks waits for no name
        if (!this.#isChosen && this.inputName.text === this.#given) byTheWay(() => this.#askName(gender));
      };
    });
    confirming.trigger = () => {
      if (this.#isAsBefore) return roleSelect.goBack();
      // a name that is still on its way doesn't take the place of the chosen one
      this.#given = '';
      return roleSelect.confirmName(this.inputName.text, this.curGender, this.#image, true);
    };
    this.btnRandom.addComponent(Click).trigger = () => {
      this.#isChosen = true;
      return this.#askName(this.curGender);
    };
    // nobody pays for the old name while the new one is on its way
    takeTurns(this.btnRandom, this.btnConfirm);
    this.btnBack.taps = 'exit';
    this.btnBack.addComponent(Click).trigger = () => roleSelect.goBack();
    this.grpCost.scaleX = this.grpCost.scaleY = COST_SCALE;
    this.imgScene.top = -App.StageUtils.above;
  }

  override open(): void {
    super.open();
    const { createRole } = services;
    const { sex, name } = user.userInfo;
    const mode = createRole.openRoleViewType ?? RoleViewType.CREATE;
    const isRenaming = mode === RoleViewType.RENAMING;
    // who only wants another name stays who they are
    this.#select((isRenaming && lookInUse()) || SLOTS.find(({ gender }) => gender === sex)!);
    if (isRenaming || !createRole.randomName) createRole.randomName = name;
    this.inputName.text = createRole.randomName;
    this.#given = createRole.randomName;
    this.#isChosen = isRenaming;
    this.btnConfirm.icon = RoleConst.BtnNameSource[mode];
    this.btnBack.visible = isRenaming;
    const { k, v } = renamingCost();
    this.grpCost.visible = isRenaming && Number(v) > 0;
    this.imgCost.source = ItemConfig.getData(k)?.icon;
    this.labCost.text = `*${v}`;
    if (!isRenaming) void createRole.thinkOfName();
  }

  @observer protected updateName(): void {
    const { randomName } = services.createRole;
    if (this.inputName.text !== this.#given || randomName === this.#given) return;
    this.inputName.text = this.#given = randomName;
  }

  /** A random name, unless the player writes one of their own before it comes. */
  #askName(gender: number) {
    this.#given = this.inputName.text;
    return services.createRole.reqRandomName(gender);
  }

  get #image() {
    return this.curGender === MALE ? this.curMaleIndex : this.curFeMaleIndex;
  }

  /** Nobody pays for the name and the look that they have. */
  get #isAsBefore() {
    const isRenaming = services.createRole.openRoleViewType === RoleViewType.RENAMING;
    return isRenaming && this.inputName.text.trim() === user.userInfo.name && skinOf(this.curGender, this.#image) === user.appearance.skin;
  }

  #select({ gender, image }: Look) {
    const slot = SLOTS.findIndex((look) => look.gender === gender && look.image === image);
    this.curSelectIndex = slot;
    this.curGender = gender;
    if (gender === MALE) this.curMaleIndex = image;
    else this.curFeMaleIndex = image;
    [this.imgTitle1, this.imgTitle2, this.imgTitle3, this.imgTitle4].forEach((title, at) => {
      title.source = `cj_fonts_p${at + 1}${at === slot ? 'l' : 'a'}_png`;
    });
    [this.imgMask1, this.imgMask2, this.imgMask3, this.imgMask4].forEach((mask, at) => (mask.visible = at !== slot));
    this.figure.show(skinOf(gender, image));
  }
}

const skinOf = (gender: number, image: number) => Number(AvatarConfig.getGenderImageArr(gender)[image]);

/** The player's figure, unless it is none of those to choose from. */
function lookInUse(): Look | undefined {
  const looks = [MALE, FEMALE].flatMap((gender) => AvatarConfig.getGenderImageArr(gender).map((_, image) => ({ gender, image })));
  return looks.find(({ gender, image }) => skinOf(gender, image) === user.appearance.skin);
}

/** The next renaming's price; a card pays it as well. */
function renamingCost(): AwardEntry {
  const { parseMultChooseBox } = services.task;
  const costs = parseMultChooseBox(AvatarConfig.getInitValue('nameChange'));
  const cost = costs[user.userInfo.isAlterName] ?? costs.at(-1)!;
  const [card] = parseMultChooseBox(AvatarConfig.getInitValue('rename'));
  return Number(cost.v) > 0 && user.bag.getCount(card.k) !== '0' ? card : cost;
}

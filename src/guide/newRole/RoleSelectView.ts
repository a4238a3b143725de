import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { AvatarConfig } from '../../heroes/commander/AvatarConfig.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { RoleGender, RoleViewType } from './CreateRoleModel.ts';

const { MALE, FEMALE } = RoleGender;
const CONFIRM = 7203;
/** What the four portraits stand for. */
const SLOTS = [{ gender: MALE, image: 1 }, { gender: FEMALE, image: 0 }, { gender: MALE, image: 0 }, { gender: FEMALE, image: 1 }];
const VEILED = 0.45;

export interface RoleSelectView extends Skins.RoleSelectViewSkin {}

/** The player chooses his looks and his name. */
@UIDef('skins.RoleSelectViewSkin', 'UI_Popup_Top')
export class RoleSelectView extends UIView {
  curSelectIndex = 0;

  protected override init(): void {
    super.init();
    this.#portraits.forEach((portrait, index) => {
      const { gender, image } = SLOTS[index];
      portrait.source = imagesOf(gender)[image];
      portrait.addComponent(Click).trigger = () => {
        this.#select(index);
        return services.createRole.reqRandomName(gender);
      };
    });
    this.btnConfirm.label = i18n(CONFIRM);
    this.btnConfirm.addComponent(Click).trigger = () => {
      const { gender, image } = SLOTS[this.curSelectIndex];
      return services.roleSelect.confirmName(this.inputName.text, gender, image, true);
    };
    this.btnRandom.addComponent(Click).trigger = () => services.createRole.reqRandomName(SLOTS[this.curSelectIndex].gender);
    this.btnBack.addComponent(Click).trigger = () => App.SceneMgr.runScene(services.createRole.openSceneConst!);
  }

  override open(): void {
    super.open();
    const { createRole } = services;
    const { sex, name } = user.userInfo;
    this.#select(sex === MALE ? 0 : 1);
    createRole.randomName = name;
    const isRenaming = createRole.openRoleViewType === RoleViewType.RENAMING;
    this.btnBack.visible = this.grpCost.visible = isRenaming;
    if (isRenaming) {
      const { k, v } = renamingCost();
      this.imgCost.source = ItemConfig.getData(k)?.icon;
      this.labCost.text = `×${v}`;
    } else void createRole.reqRandomName(sex).catch(() => {});
  }

  @observer protected updateName(): void {
    this.inputName.text = services.createRole.randomName;
  }

  get #portraits() {
    return [this.btnMale1, this.btnFeMale1, this.btnMale2, this.btnFeMale2];
  }

  #select(index: number) {
    this.curSelectIndex = index;
    this.#portraits.forEach((portrait, at) => (portrait.alpha = at === index ? 1 : VEILED));
    const { gender, image } = SLOTS[index];
    this.imgFigure.source = imagesOf(gender)[image].replace('head', 'figure');
  }
}

const imagesOf = (gender: number) => AvatarConfig.getGenderImageArr(gender);

/** The next renaming's price; a card pays it as well. */
function renamingCost(): AwardEntry {
  const { parseMultChooseBox } = services.task;
  const costs = parseMultChooseBox(AvatarConfig.getInitValue('nameChange'));
  const cost = costs[user.userInfo.isAlterName] ?? costs.at(-1)!;
  const [card] = parseMultChooseBox(AvatarConfig.getInitValue('rename'));
  return Number(cost.v) > 0 && user.bag.getCount(card.k) !== '0' ? card : cost;
}

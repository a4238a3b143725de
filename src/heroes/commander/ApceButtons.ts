/*
 * Draws the lines of the list of things to wear, and turns taps on them into changes of the shared
 * AppearanceViewModel. A line holds both kinds of button and shows the one that its entry asks
 * for, so it can be reused for either. The buttons only set pictures and marks; what is open,
 * chosen, worn or locked is asked of the model whenever new data arrives.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { PushButton } from '../../engine/components/PushButton.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { type AppearanceEntry, AppearanceViewModel } from './AppearanceViewModel.ts';

/**
 * Has to equal the -1 that AppearanceViewModel puts in front of the labels; otherwise the header
 * over all things would no longer ask for the dot of the whole kind.
 */
const ALL = -1;
const Header = { open: 'sd_btn_yqxz_png', closed: 'sd_btn_yqwxz_png', label: 0xaeaeae, openLabel: 0xfff3d6 } as const;

export interface ApceClassButton extends Omit<Skins.ApceClassButtonSkin, keyof PushButton> {}

/** The header of a label: it opens and closes. */
export class ApceClassButton extends PushButton {
  constructor() {
    super();
    this.skinName = 'skins.ApceClassButtonSkin';
  }

  setSelectState(isOpen: boolean): void {
    this.icon = isOpen ? Header.open : Header.closed;
    this.imgDown.visible = isOpen;
    this.imgTop.visible = !isOpen;
    this.labelDisplay!.textColor = isOpen ? Header.openLabel : Header.label;
  }

  setRedVis(isRed: boolean): void {
    this.redImg.visible = isRed;
  }
}

export interface ApceSubButton extends Omit<Skins.ApceSubButtonSkin, keyof PushButton> {}

/** One thing to wear. */
export class ApceSubButton extends PushButton {
  constructor() {
    super();
    this.skinName = 'skins.ApceSubButtonSkin';
    this.icon = 'sz_btn_fy_png';
  }

  setSelectState(isSelected: boolean): void {
    this.iconSelect.visible = isSelected;
  }

  setWearState(isWorn: boolean): void {
    this.hasWearImg.visible = isWorn;
  }

  setLimitTimeState(isLimited: boolean): void {
    this.timeImg.visible = isLimited;
  }

  setUnActiveState(isLocked: boolean): void {
    this.lockMask.visible = isLocked;
  }

  /**
   * Moves the mark and the red dot together, so that neither can be seen without the other.
   */
  setCanActiveState(canActivate: boolean): void {
    this.canActiveImg.visible = this.redImg.visible = canActivate;
  }
}

export interface ApceButtonItemRenderer extends Skins.ApceButtonItemRendererSkin {}

/** A line of the list: a header, or a thing to wear. */
export class ApceButtonItemRenderer extends ListRow<AppearanceEntry | undefined> {
  readonly #model = AppearanceViewModel.getInstance();
  readonly #header = new ApceClassButton();
  readonly #thing = new ApceSubButton();

  constructor() {
    super();
    this.skinName = 'skins.ApceButtonItemRendererSkin';
    // Both are added once and stay in the line; dataChanged merely switches which of them is
    // visible.
    for (const button of [this.#header, this.#thing]) {
      this.addChild(Object.assign(button, { horizontalCenter: 0, verticalCenter: 0 }));
    }
    this.#header.addComponent(Click).trigger = () => {
      // Sends the opposite of what the line shows now: a closed header opens, an open one closes.
      // The model keeps one label at a time, so opening this one closes the other.
      this.#model.updateClassSelect(!this.data!.select, this.data!.label);
      // AppearanceView listens to this while it is open and scrolls the list to its top, as the
      // lines below the header have changed.
      EventMgr.inst.event(GameEvent.APPEARANCE_CALLBACK);
    };
    this.#thing.addComponent(Click).trigger = () => this.#model.changeSubSelect(this.data!.id);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { type, id, label, name, isClassBtn, select } = this.data;
    const model = this.#model;
    this.#header.visible = isClassBtn;
    this.#thing.visible = !isClassBtn;
    if (isClassBtn) {
      this.#header.label = name;
      this.#header.setSelectState(select);
      // The header over all things can't look for rows by its own label, so it takes the dot of
      // the whole kind.
      this.#header.setRedVis(label === ALL ? model.getAvatarRedByType(type) : model.getAvatarRedByLabel(type, label));
      return;
    }
    this.#thing.label = model.getAppearanceName(type, id);
    this.#thing.setSelectState(id === model.changeBtnId);
    this.#thing.setWearState(model.getAppearanceHasWear(type, id));
    // A state above 0 marks a thing with a time limit. What isn't owned reads as -2 and gets no
    // mark.
    this.#thing.setLimitTimeState(model.getAppearanceState(type, id) > 0);
    this.#thing.setUnActiveState(!model.getAppearanceIsActive(type, id));
    this.#thing.setCanActiveState(model.getAppearanceCanActive(type, id));
  }
}

import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIView } from '../../ui/views/UIView.ts';

const Text = { story: 7201, start: 7202 } as const;
const LETTER_MS = 100;

export interface CreateRoleStoryView extends Skins.CreatRoleStorySkin {}

/** How the war began, letter by letter. */
@UIDef('skins.CreatRoleStorySkin', 'UI_Popup_Top')
export class CreateRoleStoryView extends UIView {
  #hasBegun = false;

  protected override init(): void {
    super.init();
    this.labStarGame.textFlow = tr1(Text.start);
    this.rectDi.addComponent(Click).trigger = () => this.#write(Infinity);
    this.labStarGame.addComponent(Click).trigger = () => {
      if (!this.#hasBegun) services.roleSelect.createSuccess();
      this.#hasBegun = true;
    };
  }

  override open(): void {
    super.open();
    this.#hasBegun = this.labStarGame.visible = false;
    this.labStory.text = '';
    App.TimerMgr.doTimer(LETTER_MS, 0, this.#next, this);
  }

  override close(): void {
    App.TimerMgr.remove(this.#next, this);
    super.close();
  }

  #next() {
    this.#write(this.labStory.text.length + 1);
  }

  #write(length: number) {
    const story = i18n(Text.story);
    this.labStory.text = story.slice(0, length);
    if (length < story.length) return;
    App.TimerMgr.remove(this.#next, this);
    this.labStarGame.visible = true;
  }
}

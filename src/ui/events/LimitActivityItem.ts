import { MCComponent } from '../../core/clips/MCComponent.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { resources } from '../../engine/resources/resources.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ToastUtils } from '../tips/ToastUtils.ts';

/** States of the campaign's limited activities. */
export const LimitState = { WAITING: 1, RUNNING: 2, OVER: 3 } as const;

export interface LimitEntry {
  id: number;
  state: number;
  /** When it next begins. */
  start: string;
}

const Text = { startsAt: 106, running: 7652, over: 7093 } as const;
const COLOUR = { running: 0x53dc74, other: 0xf33737 };
const RING = 'rktx_mc_raoquan';

export interface LimitActivityItem extends Skins.LimitActivityItemSkin {}

/** One of the campaign's limited activities: when it starts, that it runs, or that it is over. */
export class LimitActivityItem extends ListRow<LimitEntry> {
  #ring: MCComponent | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => {
      if (this.data.state === LimitState.OVER) ToastUtils.showTipsDownToUp(i18n(Text.over));
      else route(TableReader.row('dragon_limitedactivities', this.data.id)!.link);
    };
  }

  protected override dataChanged(): void {
    const { id, state, start } = this.data;
    const { icon, name } = TableReader.row('dragon_limitedactivities', id)!;
    const isRunning = state === LimitState.RUNNING;
    const text = isRunning ? i18n(Text.running) : state === LimitState.OVER ? i18n(Text.over) : i18n(Text.startsAt, start);
    this.icon.source = icon;
    // words come with their picture
    this.labName.text = name;
    this.grpWords.visible = this.icon.texture !== undefined;
    if (!this.grpWords.visible) void resources.load(icon).then(() => (this.grpWords.visible = true));
    Object.assign(this.stateTxt, { text, textColor: isRunning ? COLOUR.running : COLOUR.other });
    this.#dropRing();
    if (!isRunning) return;
    this.#ring = MCComponent.obtain(RING, -1);
    this.effectGrp.addChild(this.#ring.movieClip);
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#dropRing();
  }

  #dropRing() {
    MCComponent.release(this.#ring);
    this.#ring = undefined;
  }
}

/*
 * Plays an endless demonstration of a lane battle with six figures. A timer moves all of them
 * through the same ring of steps: placed, walking to the meeting point, attacking, decided, and
 * hidden before the next round. Figures are made in the first step and reused in later rounds.
 * They outlive closing and are given up when the view is destroyed.
 */
import { tr2 } from '../../../core/i18n.ts';
import { random } from '../../../engine/loop.ts';
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { GunFightConfig } from '../GunFightConfig.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';
import { GunFightPlayerItem } from './GunFightPlayerItem.ts';

const StepState = { Create: 'create', Move: 'move', Attack: 'attack', Result: 'result', MoveEnd: 'moveend' } as const;
type Step = (typeof StepState)[keyof typeof StepState];
/**
 * The ring of steps. moveend leads back to create, so the show has no last step.
 */
const NEXT: Readonly<Record<Step, Step>> = { create: 'move', move: 'attack', attack: 'result', result: 'moveend', moveend: 'create' };

/** Those of the first three begin below, and those of their opponents above. */
const PLACES: readonly { lane: number; start: [number, number]; meet: [number, number] }[] = [
  { lane: 1, start: [180, 440], meet: [205, 330] }, { lane: 2, start: [277, 477], meet: [291, 342] }, { lane: 3, start: [373, 523], meet: [431, 385] },
  { lane: 1, start: [280, 157], meet: [224, 287] }, { lane: 2, start: [335, 186], meet: [308, 300] }, { lane: 3, start: [472, 228], meet: [448, 341] },
];
const max = PLACES.length;
/**
 * Half of the places. Opponents sit this far apart in PLACES, so places 0 and 3 share a lane, as
 * do 1 and 4, and 2 and 5.
 */
const LANES = max / 2;

export interface GunFightShowView extends Skins.GunFightShowViewSkin {}

/** Six figures show over and over how the lanes are fought for. */
@UIDef(['skins.GunFightShowViewSkin', 'skins.GunFightPlayerItemSkin'])
export class GunFightShowView extends Fragment {
  state: Step = StepState.Create;
  stateDuration = 0;
  readonly #figures: GunFightPlayerItem[] = [];
  #timer: number | undefined;

  override open(): void {
    super.open();
    this.#timer = App.TimerMgr.doTimer(GunFightConfig.heroMove, 0, this.updateFrame, this);
    // Entered at once, as the timer's first call comes only after a full interval and the page
    // would stay empty until then.
    this.#enter(StepState.Create);
  }

  override close(): void {
    App.TimerMgr.removeByHandler(this.#timer);
    super.close();
  }

  override onDestroyView(): void {
    super.onDestroyView();
    for (const figure of this.#figures) figure.close();
    this.#figures.length = 0;
  }

  updateFrame(): void {
    this.stateDuration += GunFightConfig.heroMove;
    this.#enter(NEXT[this.state]);
  }

  #enter(step: Step) {
    this.state = step;
    this.stateDuration = 0;
    // Handled apart, because here the two figures of a lane fare differently, while in the other
    // steps all six do the same.
    if (step === StepState.Result) {
      this.#decide();
      return;
    }
    PLACES.forEach(({ lane, start, meet }, place) => {
      // Made on first use and then kept by place. The first three belong to the player's side,
      // which decides their uniform.
      const figure = (this.#figures[place] ??= GunFightPlayerItem.create(this.playerGrp, lane, place < LANES));
      if (step === StepState.Create) {
        figure.stop();
        // Puts the figure at its start without walking. It has been stopped before, so a walk from
        // the last round doesn't carry on.
        figure.pos(...start, false);
        // Shows it again, since the loser was hidden in the result step and everybody at the end
        // of the round.
        Object.assign(figure, { name: String(place + 1), visible: true });
      } else if (step === StepState.Move) figure.setStep(...meet);
      else if (step === StepState.Attack) figure.playAttack();
      else figure.visible = false;
    });
  }

  /** On each lane one of the two stands, and walks on to where the other has come from. */
  #decide() {
    for (let lane = 0; lane < LANES; lane++) {
      // Here lane is a position from 0, not the lane number from 1 in PLACES. For 1 and a draw of
      // 0.2 place 1 wins and place 4 loses: figure 4 vanishes and figure 1 walks to (335, 186).
      const [winner, loser] = random() < 0.5 ? [lane, lane + LANES] : [lane + LANES, lane];
      this.#figures[loser].stop();
      this.#figures[loser].visible = false;
      this.#figures[winner].stop();
      this.#figures[winner].setStep(...PLACES[loser].start);
    }
  }

  @observer protected updateTime(): void {
    this.timeTxt.textFlow = tr2(GunFightViewModel.getInst().mainViewTimeDesc);
  }
}

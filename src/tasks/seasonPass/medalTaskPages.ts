import { clock } from '../../core/Clock.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { stepAside } from '../../core/wayBack.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { stateOf } from '../TaskRecord.ts';
import { TaskRow } from '../TaskRow.ts';
import { MedalConfig } from './MedalConfig.ts';
import { MedalPage, MedalTaskKind, type PassTask } from './MedalViewModel.ts';

const Text = { describe: 1218, renews: 1215, go: 413, nowhere: 1630, find: 7300 } as const;
const REACHED = '#54C06E';
const LONG = 7;
/** A link that leads nowhere. */
const NO_ROUTE = 1;

interface MedalTaskView extends Skins.MedalWeekViewSkin {}

/** The tasks of a week or month. */
abstract class MedalTaskView extends Fragment {
  protected abstract readonly kind: number;
  protected abstract readonly page: number;
  #list!: ListBind<MedalTaskItem>;

  protected abstract remaining(): number;

  override onCreateView(): void {
    this.titleTxt.text = services.medal.getNameByIndex(this.page);
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: MedalTaskItem, layout: new VerticalLayout({ gap: 8 }) });
    super.onCreateView();
  }

  override open(): void {
    this.#list.itemList.scrollToTop();
  }

  get #tasks() {
    return services.medal.getTaskListByType(this.kind);
  }

  /** Tasks that aren't finished yet. */
  get count(): number {
    return this.#tasks.filter(({ vo }) => vo.f === 0).length;
  }

  @observer protected updateView(): void {
    this.#list.setListData(this.#tasks);
  }

  @observer protected updateTime(): void {
    void clock().passSecond;
    const left = this.remaining();
    this.timeTxt.textFlow = left > 0 ? tr1(Text.renews, DateUtils.formatByType(left, LONG), this.count) : [];
  }
}

@UIDef('skins.MedalWeekViewSkin')
export class MedalWeekView extends MedalTaskView {
  protected readonly kind = MedalTaskKind.MODEL_TASK2;
  protected readonly page = MedalPage.MODEL_PAGE2;
  protected remaining = () => DateUtils.getCD(user.medal.wcd, user.medal.wrcd);
}

@UIDef('skins.MedalWeekViewSkin')
export class MedalMonthView extends MedalTaskView {
  protected readonly kind = MedalTaskKind.MODEL_TASK3;
  protected readonly page = MedalPage.MODEL_PAGE3;
  protected remaining = () => DateUtils.getCD(user.medal.mcd, user.medal.mrcd);
}

class MedalTaskItem extends TaskRow<PassTask> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.goToBtn.addComponent(Click).trigger = () => this.#go();
  }

  protected override dataChanged(): void {
    const { taskType, vo } = this.data;
    const row = services.medal.getBaseTaskVoByType(taskType, vo.id)!;
    const value = Math.min(Math.floor(Number(vo.p)), row.value);
    const numbers = [value, row.value].map((number) => BigNumUtils.format(number));
    const awards = services.task.parseMultChooseBox(row.gift);
    if (taskType === MedalTaskKind.MODEL_TASK1 && awards.length) {
      awards.push({ k: Number(MedalConfig.getInitValue('pointID')), v: (row as Tables['warpass_daily']).point });
    }
    this.show({
      icon: row.icon, text: tr1(Text.describe, row.describe, value >= row.value ? REACHED : TextColor._RED, ...numbers),
      progress: [value, row.value], awards, state: stateOf(vo), way: i18n(row.link ? Text.go : Text.nowhere), link: row.link,
    });
  }

  protected override claim() {
    const { taskType, vo: { id } } = this.data;
    const { medal } = user;
    if (taskType === MedalTaskKind.MODEL_TASK1) return medal.getDailyReward(id);
    return taskType === MedalTaskKind.MODEL_TASK2 ? medal.getWeekReward(id) : medal.getMonthReward(id);
  }

  #go() {
    const { taskType, vo } = this.data;
    if (stateOf(vo) !== RewardState.NOTATTAIN) return;
    const { link } = services.medal.getBaseTaskVoByType(taskType, vo.id)!;
    if (!link) ToastUtils.show(Text.find);
    if (link <= NO_ROUTE) return;
    if (route(link)) stepAside('MedalMainView');
  }
}

import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { page } from '../../boot/HostPage.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { i18n } from '../../core/i18n.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { RoleViewType } from '../../core/kinds/RoleViewType.ts';
import { services } from '../../core/services.ts';
import { H5SoundPlayer } from '../../core/sound/H5SoundPlayer.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import type { Label } from '../../engine/text/Label.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { singleton } from '../../framework/singleton.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { arm } from '../../heroes/commander/Role.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import type { CommHSlider } from '../../ui/widgets/CommHSlider.ts';
import { SettingTab } from './SettingViewModel.ts';

const Text = {
  level: 1007, power: 1008, legion: 1009, alone: 1114, id: 1010, server: 1011, copied: 91, headsOpen: 2395,
  notices: 1027, explain: 1012, exchange: 8, prompt: 130, feedback: 1001, service: 44,
} as const;
const HEADS = 101;
const FIGURE_SCALE = 1.6;
const FEEDBACK_ALONE = 405;

/** The level after which players choose their head. */
const headsFrom = () => OpenConfig.getOpenConfig(HEADS)?.paper ?? 0;

export interface PlayerInfoSubView extends Skins.PlayerInfoSubViewSkin {}

/** The player's own card. */
@UIDef('skins.PlayerInfoSubViewSkin')
export class PlayerInfoSubView extends Fragment {
  #figure: SpineAnimator | undefined;

  override onCreateView(): void {
    this.btnCopy.addComponent(Click).trigger = () => {
      platform.copyToClipboard(String(user.userInfo.userId));
      ToastUtils.show(Text.copied);
    };
    this.btnRename.addComponent(Click).trigger = () => {
      Object.assign(services.createRole, { openRoleViewType: RoleViewType.RENAMING, openSceneConst: App.SceneMgr.getCurrScene() });
      App.SceneMgr.runScene(SceneId.CREATE);
    };
    this.btnHead.addComponent(Click).trigger = () => {
      if (user.levels.passLevel < headsFrom()) ToastUtils.showTipsDownToUp(i18n(Text.headsOpen, headsFrom()));
      else void openView('HeadPortraitSubView');
    };
    this.btnHead.addComponent(Reddot).listener = () => services.appearance.getTitleIconRed;
    super.onCreateView();
  }

  override open(): void {
    const { userInfo, legion, server } = user;
    this.labName.text = userInfo.name;
    this.labLegion.text = legion.lvo ? i18n(Text.legion, legion.lvo.n) : i18n(Text.alone);
    this.labId.text = i18n(Text.id, userInfo.userId);
    this.labServer.text = i18n(Text.server, server.serverId);
  }

  override onDestroyView(): void {
    HeroUtils.removeHeroAnimator(this.#figure);
    super.onDestroyView();
  }

  @observer protected updateFigure(): void {
    const { skin, weaponId } = user.appearance;
    this.#figure = HeroUtils.addHeroAnimator(this.grpFigure, this.#figure, skin, FIGURE_SCALE, false);
    arm(this.#figure, weaponId);
  }

  @observer protected updateHead(): void {
    const { headPicture, titlePicture } = user.appearance;
    this.head.init(headPicture);
    this.head.setTitle(titlePicture);
  }

  @observer protected updateLock(): void {
    this.imgLock.visible = user.levels.passLevel < headsFrom();
  }

  @observer protected updateNumbers(): void {
    this.labPower.text = i18n(Text.power, BigNumUtils.format(user.userProperty.fightScore));
    this.labLevel.text = i18n(Text.level, user.level.level);
  }
}

export interface VoiceSubView extends Skins.VoiceSubViewSkin {}

/** How loud effects and music are. */
@UIDef('skins.VoiceSubViewSkin')
export class VoiceSubView extends Fragment {
  override onCreateView(): void {
    this.btnNotice.label = i18n(Text.notices);
    this.btnNotice.addComponent(Click).trigger = () => openView('SettingNoticeView');
    this.btnNotice.addComponent(Reddot).listener = () => services.setting.isShowNoticeRed;
    super.onCreateView();
  }

  override open(): void {
    this.#tie(this.sliderSound, this.labSound, 'soundValueKey', 'Soundeffects');
    this.#tie(this.sliderMusic, this.labMusic, 'musicValueKey', 'music', () => singleton(H5SoundPlayer).updateVolume());
  }

  #tie(slider: CommHSlider, label: Label, key: string, setting: keyof Tables['sound_init'], changed = () => {}) {
    const text = platform.getLocalDataByKey(key) || String(TableReader.getInit('sound_init')[setting] ?? '') || '0';
    label.text = text;
    slider.value = Number(text);
    slider.setHSliderChangeHandler((value) => {
      label.text = String(value);
      platform.saveLocalData(key, String(value));
      changed();
    });
  }
}

export interface ExchangeSubView extends Skins.ExchangeSubViewSkin {}

/** Takes gift codes. */
@UIDef('skins.ExchangeSubViewSkin')
export class ExchangeSubView extends Fragment {
  override onCreateView(): void {
    this.labDesc.text = i18n(Text.explain);
    this.btnExchange.label = i18n(Text.exchange);
    this.btnExchange.addComponent(Click).trigger = () => (
      this.input.text.trim() ? user.userSetting.reqCdkey(this.input.text) : ToastUtils.show(Text.prompt)
    );
    super.onCreateView();
  }

  override open(): void {
    Object.assign(this.input, { text: '', prompt: i18n(Text.prompt) });
  }
}

export interface ServiceSubView extends Skins.ServiceSubViewSkin {}

/** Who helps, and who listens. */
@UIDef('skins.ServiceSubViewSkin')
export class ServiceSubView extends Fragment {
  override onCreateView(): void {
    this.btnFeedback.label = i18n(Text.feedback);
    this.btnService.label = i18n(Text.service);
    this.btnFeedback.addComponent(Click).trigger = () => openView('SettingContactView');
    this.btnService.addComponent(Click).trigger = () => EventMgr.inst.event(MainEvent.CONVERSATION);
    this.btnService.visible = platform.checkFuncON(FunctionID.KEFU_BTN);
    // a host that says nothing wants it
    this.btnFeedback.visible = Boolean(page._gameCfg_?.btnFeedback ?? true);
    if (!this.btnService.visible) this.btnFeedback.left = FEEDBACK_ALONE;
    super.onCreateView();
  }
}

const PAGES: Readonly<Record<number, FragmentClass>> = {
  [SettingTab.player]: PlayerInfoSubView, [SettingTab.voice]: VoiceSubView, [SettingTab.exchange]: ExchangeSubView,
  [SettingTab.service]: ServiceSubView,
};
export const getFragmentCtor = (tab: number): FragmentClass => PAGES[tab];

/*
 * Shows a lost wave: it names the level, lists the ways to grow stronger, and plays the effect and
 * the sound of defeat. ResultView does the shared part through initResult and openResult, and
 * finds the label for its caption in the getter below.
 */
import { i18n, tr1 } from '../../../core/i18n.ts';
import { SoundConfig } from '../../../core/sound/SoundConfig.ts';
import { user } from '../../../core/user.ts';
import { App } from '../../../framework/App.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { BattleViewModel } from './BattleViewModel.ts';
import { ReportViewModel } from './ReportViewModel.ts';
import { ResultView } from './ResultView.ts';

const Text = { level: 160, title: 175, goOn: 180, growStronger: 131 } as const;

export interface BattleResultLoseView extends Skins.BattleResultLoseSkin {}

/** A wave of the campaign is lost: ways to grow stronger. */
@UIDef('skins.BattleResultLoseSkin', Layer.UI_Popup_Top)
export class BattleResultLoseView extends ResultView {
  protected override get caption() {
    return this.labTip1;
  }

  protected override init() {
    this.initResult();
    this.labTip2.text = i18n(Text.growStronger);
    this.btnContinue.label = i18n(Text.goOn);
  }

  override open(argument?: unknown) {
    super.open(argument);
    // Two texts are nested: the number goes into the text for a level, and that into the title.
    this.labBattleName.textFlow = tr1(Text.title, i18n(Text.level, user.levels.chapter.id));
    // The same group is filled at each opening, so the entries of the last one are removed first.
    this.grpLink.removeChildren();
    ReportViewModel.getInst().addFailItem(this.grpLink);
    this.openResult();
    BattleViewModel.getInstance().doLossEff(this.grpContainer, this.imgTitle);
    App.SoundMgr.playEffectMusic(SoundConfig.getMusic('failedMusic'));
  }
}

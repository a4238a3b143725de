import { missing, Unbuilt } from '../../ui/Unbuilt.ts';

class GuideModel extends Unbuilt {
  /** The award of the first login was claimed. */
  got = true;

  updateGot(got?: number | null) {
    this.got = Boolean(got ?? this.got);
  }
}

const guideViewModel = {
  isPlayStory: false,
  isInStory: false,
  /** Name of the layer that holds the hand, and whether somebody talks. */
  guideLayer: '',
  guideTalkLayer: false,
  specalJudeRes: true,
  stepConf: undefined as { team: number } | undefined,
  checkOpenGuide() {},
  judeNotForceGuideClick(_key: number) {},
  getIsPauseBattle: () => false,
  resetIdleTime() {},
};

const guideConfig = {
  getInitValue: (_name: string): string | undefined => undefined,
  getGuideData: (_team: number, _step = 1): { stopbattle?: number | string; timestop?: number | string; priority?: number } | undefined => undefined,
};

export const stores = {
  guide: GuideModel,
};
export const offers = {
  guide: () => guideViewModel,
  guideConfig: () => guideConfig,
};
export const views = {
  GuideView: missing,
};

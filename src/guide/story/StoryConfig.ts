import { BubbleBoxConfig } from '../../battle/presentation/units/BubbleBoxConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';

export type StoryTalk = Tables['drama_talk'];

/** The commander's lines are written for his first look. */
const COMMANDER = /^face_lead_\w+_png$/;

/** The other looks have one face each. */
const OTHERS = ['face_lead2_calm_png', 'face_lead3_calm_png', 'face_lead4_calm_png', 'face_lead5_calm_png', 'face_lead6_calm_png'];

/** The player speaks with the face that they have chosen. */
function asChosen(talk: StoryTalk): StoryTalk {
  const chosen = OTHERS.find((face) => face === `face_${user.appearance.skinModel?.picture}_calm_png`);
  return chosen && COMMANDER.test(talk.actorpic) ? { ...talk, actorpic: chosen } : talk;
}

/** What stories are made of. A chapter is one scene: the opening story has the first three. */
export const StoryConfig = {
  getInitValue: (key: keyof Tables['drama_init']): string | undefined => TableReader.getInit('drama_init')[key],
  getTalkContent: (index: number): string => BubbleBoxConfig.storyTalk(index) ?? '',
  getTalks: (chapter: number): StoryTalk[] => TableReader.rows('drama_talk').filter(({ chapterid }) => chapterid === chapter).map(asChosen),
  getTalkVo: (chapter: number, talk: number): StoryTalk[] => StoryConfig.getTalks(chapter).filter(({ talkid }) => talkid === talk),
  /** Who stands on the stage: the first row counts. */
  getTalkModels: (chapter: number): Tables['drama_dramamodel'][] =>
    TableReader.rows('drama_dramamodel').filter(({ chapterid }) => chapterid === chapter),
};

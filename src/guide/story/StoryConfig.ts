import { BubbleBoxConfig } from '../../battle/presentation/units/BubbleBoxConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

export type StoryTalk = Tables['drama_talk'];

/** What stories are made of. A chapter is one scene: the opening story has the first three. */
export const StoryConfig = {
  getInitValue: (key: keyof Tables['drama_init']): string | undefined => TableReader.getInit('drama_init')[key],
  getTalkContent: (index: number): string => BubbleBoxConfig.storyTalk(index) ?? '',
  getTalks: (chapter: number): StoryTalk[] => TableReader.rows('drama_talk').filter(({ chapterid }) => chapterid === chapter),
  getTalkVo: (chapter: number, talk: number): StoryTalk[] => StoryConfig.getTalks(chapter).filter(({ talkid }) => talkid === talk),
  /** Who stands on the stage: the first row counts. */
  getTalkModels: (chapter: number): Tables['drama_dramamodel'][] =>
    TableReader.rows('drama_dramamodel').filter(({ chapterid }) => chapterid === chapter),
};

import { notBuilt } from '../../ui/Unbuilt.ts';

export const views = {
  OpenSeverBuffView: notBuilt,
};

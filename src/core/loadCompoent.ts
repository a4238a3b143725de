import { loadView, type ViewName } from './views.ts';

/** The class of a page of the welfare hub or the repay shop. */
export const loadCompoent = (name: string) => loadView(name as ViewName);

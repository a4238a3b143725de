import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class TaskModel extends Unbuilt {}
export class MedalModel extends Unbuilt {}
export class FindBackModel extends Unbuilt {}

export const medalViewModel = { jumpToView: tellUnbuilt };
export const taskViewModel = { checkOpenNewbieTaskBar() {}, jumpToView: tellUnbuilt };

import { TableReader } from '../../../core/tables/TableReader.ts';
import { user } from '../../../core/user.ts';
import type { Container } from '../../../engine/display/Container.ts';
import { Group } from '../../../engine/components/Group.ts';
import { HorizontalLayout } from '../../../engine/layout/layouts.ts';
import { singleton } from '../../../framework/singleton.ts';
import { ViewModel } from '../../../framework/views/ViewModel.ts';
import { unwrapping } from '../../../ui/icons/unwrapping.ts';
import { parts } from '../../simulation/skills/cells.ts';
import { canRaise } from './canRaise.ts';
import { ReportFailLinkItem } from './ReportFailLinkItem.ts';

/** A way to grow stronger. */
export interface FailLinkVo {
  imgStr: string;
  /** Number of a route. */
  linkId: number;
}

const LEGION_LINK = 1704;

function linksOf(row: Tables['fight_fail'] | undefined): FailLinkVo[] {
  if (!row) return [];
  const links = parts(row.link);
  return String(row.icon).split(',')
    .map((imgStr, i) => ({ imgStr, linkId: links[i] }))
    .filter(({ linkId }) => linkId !== LEGION_LINK || user.legion.lvo !== undefined);
}

/** What a defeat offers. */
export class ReportViewModel extends ViewModel {
  static getInst() {
    return singleton(ReportViewModel);
  }

  /**
   * The links for the level that the player is at. What they can raise now comes first, also what the levels before have
   * offered, the latest first: it takes the place of what they have already raised.
   */
  getFailLinkDatas(): FailLinkVo[] {
    const { id } = user.levels.chapter;
    const rows = [...(TableReader.getConfig().fight_fail?.values() ?? [])];
    const usual = linksOf(rows.find(({ level }) => {
      const [low, high] = parts(level);
      return low <= id && id <= high;
    }));
    const earlier = rows.filter(({ level }) => parts(level)[0] <= id).reverse().flatMap(linksOf);
    const worthIt = [...usual, ...earlier].filter(({ linkId }) => canRaise(linkId));
    const links = new Map([...worthIt, ...usual].map((link) => [link.linkId, link]));
    return [...links.values()].slice(0, usual.length);
  }

  /** `comeBack`: to where the fight was. */
  addFailItem(container: Container, perRow = 3, gap = 36, comeBack?: () => unknown) {
    for (const links of unwrapping(this.getFailLinkDatas(), perRow)) {
      const row = Object.assign(new Group(), { layout: new HorizontalLayout({ gap, alignV: 'middle' }) });
      for (const data of links) row.addChild(Object.assign(new ReportFailLinkItem(), { data, comeBack }));
      container.addChild(row);
    }
  }
}

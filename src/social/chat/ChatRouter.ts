import { EventMgr } from '../../boot/EventMgr.ts';
import { route } from '../../core/route.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { RichText } from '../../ui/text/RichText.ts';
import type { ChatShare } from './ChatMessage.ts';

interface Link {
  text: string;
  /** What came with the message that holds the link. */
  svo?: { share?: ChatShare; temp?: number };
}

const EQUIPMENT = 20010;
const HERO_ARMS = 20025;
const HERO_MODULE = 20027;
const FORT = 1502;

/** Where links to what was shared lead. */
const SHARED: Readonly<Record<string, (share: ChatShare) => void>> = {
  joinLegion: ({ lid }) => lid && user.legion.applyJoin(lid),
  equip({ evo, avo }) {
    if (evo) route(EQUIPMENT, { from: '', uid: evo.uid, equipVo: evo });
    if (avo) route(HERO_ARMS, { from: '', uid: -1, equipVo: avo });
  },
  module: ({ mvo }) => mvo && route(HERO_MODULE, { moduleVo: mvo }),
  shareBoss: ({ aid }) => aid && route(FORT, { aid }),
};

/** Follows the links of chat lines and notices. */
export const ChatRouter = {
  init(): void {
    EventMgr.inst.remove(RichText.ON_LABEL_CLICK, ChatRouter.onLabelLinkClick, ChatRouter);
    EventMgr.inst.on(RichText.ON_LABEL_CLICK, ChatRouter.onLabelLinkClick, ChatRouter);
  },

  onLabelLinkClick({ data: { text, svo } }: { data: Link }): void {
    const [kind, argument] = text.split('#');
    if (kind === 'notice') route(Number.parseInt(String(TableReader.row('chat_notice', svo?.temp ?? 0)?.link), 10));
    if (kind !== 'jump' || !argument) return;
    if (Object.hasOwn(SHARED, argument)) {
      if (svo?.share) SHARED[argument](svo.share);
    } else if (!Number.isNaN(Number(argument))) route(Number(argument));
  },
};

import { TOUCH_TAP } from '../../engine/events.ts';
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { wallTime } from '../../engine/loop.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { HttpClient } from '../HttpClient.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { MainData, type ServerRecord } from '../MainData.ts';
import { Field } from './Field.ts';
import { ServerLabel } from './ServerLabel.ts';
import { ServerTab } from './ServerTab.ts';
import { Shade } from './Shade.ts';

const PANEL = { width: 684, height: 1094 };
const TITLE = { size: 32, centre: 42, bold: true, stroke: 2, strokeColor: 0x14232f };
const CLOSE = { right: 10, centre: 42 };
/** What the list leaves free of the panel shows the land that the players fight for. */
const BANNER = { y: 92, horizontalCenter: 0 };
const TABS = { x: 34, y: 346, width: 141, height: 690, gap: 10 };
const FIELD = { x: 190, y: 330, width: 464, height: 722 };
const HEADER = { centreX: 422, y: 382, size: 26, ornamentDistance: 80 };
const ROWS = { x: 206, width: 432, gap: 6 };
/** The account's own servers stand under a header, the others need none. */
const OWN_ROWS = { y: 456, height: 580 };
const OTHER_ROWS = { y: 346, height: 690 };
const OWN_SERVERS = -1;
const NO_ROLES = { text: 47, size: 22, textColor: 0xc3b9a5 };

/** The list of servers by partition, from which the player picks one. */
export class ServerView extends Group {
  readonly serverTabs: ServerTab[];
  serverList: ServerLabel[] = [];
  curServerTab: ServerTab;
  mySelectServer: ServerRecord | undefined;
  readonly #header = new Group();
  readonly #content = Object.assign(new Group(), {
    name: 'serverListContent', layout: new VerticalLayout({ gap: ROWS.gap }),
  });
  readonly #scroller = Object.assign(new Scroller(), {
    name: 'serverListScroller', viewport: this.#content, policyH: 'off' as const, x: ROWS.x, width: ROWS.width,
  });
  /** Counts the requests: only the reply to the latest is shown. */
  #request = 0;

  constructor(private readonly picked: (server: ServerRecord) => void, close: () => void) {
    super();
    Object.assign(this, { left: 0, right: 0, top: 0, bottom: 0 });
    const own = { id: OWN_SERVERS, name: LoginUtil.tr(15) };
    this.serverTabs = [own, ...(MainData.accountData.pl ?? [])].map((partition) => new ServerTab(partition));
    this.curServerTab = this.serverTabs[0];
    this.curServerTab.selectTab();
    const shade = this.addChild(new Shade());
    shade.on(TOUCH_TAP, close);
    this.addChild(this.#panel(close));
  }

  /** Asks for the servers of the chosen partition. */
  updateServerList(): void {
    this.#clear();
    const isOwn = this.curServerTab.data.id === OWN_SERVERS;
    this.#header.visible = isOwn;
    Object.assign(this.#scroller, isOwn ? OWN_ROWS : OTHER_ROWS);
    this.#scroller.stopAnimation();
    this.#content.scrollV = 0;
    const { accURL = '', serverGroupURI = '', channel, version, idfa } = MainData.gameCfg;
    const { uid } = MainData.accountData;
    const partitionId = this.curServerTab.data.id;
    const params = { uid, partitionId, channel, version, idfa, ts: String(wallTime()) };
    const request = ++this.#request;
    HttpClient.encryptRequest(accURL + serverGroupURI, params, (reply) => {
      if (request === this.#request) this.zoneRes(reply);
    });
  }

  zoneRes({ s, r }: { s?: number; r?: ServerRecord[] }): void {
    if (s !== 0 || !Array.isArray(r)) {
      console.warn('zone server list get error!');
      return;
    }
    this.#clear();
    this.serverList = r.map((server) => this.#content.addChild(new ServerLabel(server)));
    for (const row of this.serverList) row.on(TOUCH_TAP, () => this.selectServerLabel(row));
    if (r.length || this.curServerTab.data.id !== OWN_SERVERS) return;
    const { text, ...style } = NO_ROLES;
    this.#content.addChild(Object.assign(new Label(LoginUtil.tr(text)), { ...style, width: ROWS.width, textAlign: 'center' }));
  }

  clickServerTab(tab: ServerTab): void {
    if (tab === this.curServerTab) return;
    this.curServerTab.unSelectTab();
    tab.selectTab();
    this.curServerTab = tab;
    this.updateServerList();
  }

  /** Where the account has a role, it may always look; the login itself checks again. */
  selectServerLabel({ data }: ServerLabel): void {
    if (!LoginUtil.getRoleByServerId(data.id) && !MainData.accountData.isWhite) {
      const refusal = data.label.includes('3') ? 38 : data.label.includes('5') ? 37 : undefined;
      if (refusal) {
        LoginUtil.toast(LoginUtil.tr(refusal));
        return;
      }
    }
    this.mySelectServer = data;
    this.picked(data);
  }

  #clear() {
    this.#content.removeChildren();
    this.serverList = [];
  }

  #panel(close: () => void) {
    const panel = Object.assign(new Group(), { ...PANEL, horizontalCenter: 0, verticalCenter: 0 });
    panel.addChild(LoginUtil.createBitmapByName('dl_bg_fwqbjt_png'));
    panel.addChild(Object.assign(LoginUtil.createBitmapByName('dl_img_fwqdt_jpg'), BANNER));
    const { centre, ...style } = TITLE;
    panel.addChild(Object.assign(new Label(LoginUtil.tr(14)), {
      ...style, horizontalCenter: 0, verticalCenter: centre - PANEL.height / 2,
    }));
    const button = LoginUtil.createBitmapByName('dl_btn_gb_png');
    panel.addChild(Object.assign(button, { right: CLOSE.right, verticalCenter: CLOSE.centre - PANEL.height / 2 }));
    LoginUtil.setBtnEffect(button);
    button.on(TOUCH_TAP, close);
    panel.addChild(new Field(FIELD));
    panel.addChild(this.#tabs());
    panel.addChild(this.#fillHeader());
    panel.addChild(this.#scroller);
    return panel;
  }

  #tabs() {
    const { gap, ...place } = TABS;
    const viewport = Object.assign(new Group(), { layout: new VerticalLayout({ gap }) });
    for (const tab of this.serverTabs) {
      viewport.addChild(tab);
      tab.on(TOUCH_TAP, () => this.clickServerTab(tab));
    }
    return Object.assign(new Scroller(), { viewport, policyH: 'off' as const, ...place });
  }

  #fillHeader() {
    const { centreX, y, size, ornamentDistance } = HEADER;
    const header = this.#header;
    const label = header.addChild(Object.assign(new Label(LoginUtil.tr(15)), { size }));
    label.x = -label.width / 2;
    for (const side of [-1, 1]) {
      const ornament = header.addChild(LoginUtil.createBitmapByName('dl_img_zs1_png'));
      ornament.scaleX = -side;
      ornament.x = side * (ornamentDistance + ornament.width);
    }
    return Object.assign(header, { x: centreX, y, hollow: true });
  }
}

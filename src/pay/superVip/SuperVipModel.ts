import { action, observable, observableRef } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';

/** What the page shows. */
interface SuperVipPage {
  /** When it opens by itself: 1 never, 2 after the login, 3 after a payment, 4 after both. */
  pt?: number;
  /** A head picture. */
  p?: string;
  /** The amount from which the service is there, as its line says. */
  kc?: number;
  /** How to reach the service. */
  ct?: string;
  /** A picture with its code. */
  co?: string;
  txt?: string;
  /** What it brings. */
  aw?: AwardEntry[];
}

interface SuperVipRecord {
  ost?: number;
  /** What the page shows. */
  sv?: SuperVipPage;
  kfs?: number;
  /** 0: the opening after the login is due. */
  dl?: number;
  drn?: number;
  /** Kept as the server sends it; nothing reads it. */
  rg?: number;
}

declare global {
  interface Protocol {
    5151: () => SuperVipRecord;
    5152: () => SuperVipRecord;
  }
}

/** A personal service for those who pay much. */
export class SuperVipModel {
  /** 1: its entrance shows; otherwise what isn't 0 only lets it open by itself. */
  @observable accessor ost = 0;
  /** What the page shows. */
  @observableRef accessor sv: SuperVipPage | undefined;
  /** 1: the contact may be copied; 0: it is still hidden. */
  @observable accessor kfs: number | undefined;
  /** 0: the opening after the login is due. */
  @observable accessor dl = 0;
  @observable accessor drn = 0;
  /** There was a payment since the login. */
  @observable accessor recordDrn = 0;
  /** Kept as the server sends it; nothing reads it. */
  rg = 0;

  async loadData(): Promise<void> {
    const record = await socket.fetch(5151);
    socket.removeListener(5152);
    socket.addListener(5152, ({ body }) => this.onUpdateData(body));
    this.updateData(record, true);
  }

  @action updateData(record: SuperVipRecord, isInitial = false): void {
    for (const [field, value] of Object.entries(record)) {
      if (value !== undefined && value !== null && value !== '') (this as Record<string, unknown>)[field] = value;
    }
    if (record.drn && !isInitial) this.recordDrn = record.drn;
  }

  onUpdateData(record: SuperVipRecord): void {
    this.updateData(record);
    services.superVipView.showViewPop();
  }

  getReddot(): boolean {
    return false;
  }
}

import type { LoginData } from '../../src/boot/Platform.ts';
import { tellPaid } from './tellPaid.ts';

/** The native side of the phone app: it logs in at once, and its players watch every video to the end. */
export class PhoneApp {
  readonly calls: [name: string, text: string][] = [];
  /** Whether the player goes through with a payment. */
  pays = true;
  /** The client puts its ear here. */
  receive?: (name: string, text: string) => void;

  constructor(private readonly login: () => LoginData) {}

  call(name: string, text: string) {
    this.calls.push([name, text]);
    if (name === 'loginSDK') this.#answer('loginSdkSuccess', JSON.stringify(this.login()));
    if (name === 'pay') void tellPaid(JSON.parse(text).orderId, this.pays);
    if (name === 'video') this.#answer('videoSuccess', 'success');
  }

  #answer(name: string, text: string) {
    queueMicrotask(() => this.receive?.(name, text));
  }
}

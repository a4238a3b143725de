import { AppPlatform } from './AppPlatform.ts';
import { page } from '../HostPage.ts';

/** The phone app's debug build: it can log in again without a restart. */
export class AndroidDebugPlatform extends AppPlatform {
  override init(): boolean {
    super.init();
    page.sdkLogin = () => {
      delete page.loginData;
      this.androidLogin();
    };
    return true;
  }
}

import type { VideoSiteHost } from '../../src/boot/hosts/MiniGameHost.ts';

/** The video site's interface: a clipboard. */
export class VideoSite implements VideoSiteHost {
  text = '';

  setClipboardData({ data, success }: Parameters<VideoSiteHost['setClipboardData']>[0]) {
    this.text = data;
    success?.();
  }

  getClipboardData({ success }: Parameters<VideoSiteHost['getClipboardData']>[0]) {
    success?.({ data: this.text });
  }
}

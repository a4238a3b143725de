import { LoginUtil } from '../boot/LoginUtil.ts';
import { platform } from '../boot/PlatformAdapter.ts';
import type { Container } from '../engine/display/Container.ts';
import type { Component } from '../engine/components/Component.ts';
import type { Group } from '../engine/components/Group.ts';
import { host } from '../engine/host.ts';
import { onReset } from '../engine/reset.ts';
import { UiImage } from '../engine/components/UiImage.ts';
import { App } from '../framework/App.ts';
import { LayerMgr } from '../framework/views/LayerMgr.ts';

export const DESIGN_WIDTH = 720;
export const DESIGN_HEIGHT = 1280;
/** What goes from edge to edge on a phone is as wide as the design elsewhere. */
export const fullWidth = (): number => (host.isMobile ? App.StageUtils.getWidth() : DESIGN_WIDTH);

const framed = new WeakSet<Container>();
/** Over the scenes that reach up there: the clock stays readable. */
const VEIL = 0.6;
/** How far down the veil behind a map's title reaches. */
const TITLE = 110;
/** Fills the room above the views. */
let topFiller: UiImage | undefined;

const picture = (source: string, options: object) => Object.assign(new UiImage(), { source, ...options });

/** Puts pictures behind a full-screen view where the stage is larger than the design, once. */
function frame(view: Container, makePictures: () => UiImage[]) {
  const stage = App.StageUtils;
  if (stage.getWidth() <= DESIGN_WIDTH && stage.getHeight() <= DESIGN_HEIGHT) return;
  if (framed.has(view)) return;
  framed.add(view);
  for (const [index, image] of makePictures().entries()) view.addChildAt(image, index);
}

/** What fills screens that are larger than the design. */
export const screenBorders = {
  /** On phones. */
  adapterViewBorder(view: Container) {
    frame(view, () => [
      picture('zr_bg_qbdi_jpg', { name: 'bottomAdapter', width: '100%', height: '100%' }),
      picture('zr_bg_qbding_jpg', { name: 'topAdapter', horizontalCenter: 0, top: 0 }),
    ]);
  },

  /** On other devices. */
  adapterViewPcBorder(view: Container) {
    frame(view, () => [
      picture('yx_bg_bjt_jpg', { name: 'bottomAdapter', width: '100%', height: 1558, bottom: 105 }),
      picture('zjm_img_jq_png', { name: 'treeAdapter', width: '100%', bottom: 0 }),
    ]);
  },

  /** On this device. */
  adaptView(view: Container) {
    if (host.isMobile) screenBorders.adapterViewBorder(view);
    else screenBorders.adapterViewPcBorder(view);
  },

  /** A map begins at the screen's upper edge, as does the veil behind its title. */
  reachUp(map: Component | Group, veil: UiImage) {
    const { above } = App.StageUtils;
    map.top = -above;
    Object.assign(veil, { top: -above, height: TITLE + above });
  },

  /** Very tall ones have room above the views. */
  adapterLayer() {
    if (!LoginUtil.isTallScreen()) {
      screenBorders.adapterDelete();
      return;
    }
    const stage = App.StageUtils;
    if (!topFiller) {
      if (platform.getFixTop) {
        stage.FIX_TOP = platform.getFixTop();
        console.log('FIX_TOP', stage.FIX_TOP);
      }
      const height = stage.FIX_TOP;
      topFiller = picture('zjm_bg_qbdb_jpg', { width: '100%', height, top: 0, horizontalCenter: 0, alpha: VEIL, touchEnabled: false });
    }
    const layer = LayerMgr.getLayer('UI_Tips');
    if (layer && !layer.contains(topFiller)) layer.addChildAt(topFiller, 0);
  },

  adapterDelete() {
    topFiller?.removeSelf();
    topFiller = undefined;
  },
};

onReset(() => screenBorders.adapterDelete());

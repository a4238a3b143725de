/*
 * Lays out the game's common widgets in their typical states on one gallery page: cost buttons,
 * portraits, a slider, image filters and "new" marks. The small builders above show each make one
 * widget and apply the state through its own methods or UIUtils. show awaits the kit first, since
 * the widgets name skins that they do not bring along, and then adds one captioned row after
 * another.
 */
import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { CommHSlider } from '../../ui/widgets/CommHSlider.ts';
import { CostButton } from '../../ui/widgets/CostButton.ts';
import { HeadPortrait } from '../../ui/widgets/HeadPortrait.ts';
import { startKit } from '../kit.ts';
import { column, label, section } from '../parts.ts';

/**
 * Both bars have the same size and place, so the amber one covers the plain one where it is
 * visible. The ids are the names by which the slider can reach its parts.
 */
const SLIDER = `<Skin width="400" height="64">
  <UiImage source="com_bar_track_png" scale9Grid="6,6,48,12" width="100%" height="20" verticalCenter="0"/>
  <UiImage id="track" source="com_bar_amber_png" scale9Grid="4,4,52,12" width="100%" height="20" verticalCenter="0"/>
  <Rect id="rectMask" height="64"/>
  <UiImage id="thumb" source="com_img_thumb_png" verticalCenter="0"/>
</Skin>`;

function costButton(text: string, icon: string) {
  const button = Object.assign(new CostButton(), { label: text });
  button.setCostImg(icon);
  return button;
}

/**
 * Without arguments, level and advance reach init as undefined and the frame has quality 5. The
 * skin is named before init, which comes before the setters for frame and title.
 */
function head(level?: number, advance?: number, quality = 5) {
  const portrait = Object.assign(new HeadPortrait(), { skinName: 'skins.HeadPortraitSkin' });
  portrait.init('head_lead1_png', level, advance);
  portrait.setQuality(`zjm_img_pzk${quality}_png`);
  return portrait;
}

function picture(change: (image: UiImage) => void) {
  const image = new UiImage('com_item_5_png');
  change(image);
  return image;
}

/**
 * Without a count, undefined is passed on, which gives the mark in its plain form beside those
 * with a number.
 */
function marked(count?: number) {
  const control = Object.assign(new Component(), { skinName: 'skins.ButtonBlueSkin' });
  UIUtils.setNewImg(true, control, count);
  return control;
}

export async function show(page: Group) {
  await startKit();
  const rows = column(page);
  // The row type is taken from addChild, so it accepts whatever a Group does. section answers the
  // field, and the layout is set on that, which leaves the caption where it is.
  const row = (caption: string, height: number, ...things: Parameters<Group['addChild']>[0][]) => {
    section(rows, caption, height, ...things).layout = new HorizontalLayout({ gap: 24, alignV: 'middle' });
  };

  // Built ahead of its row because setBtnTouchEnable needs the finished button. Label and icon
  // equal those of the first button, so only the state differs.
  const disabled = costButton('100', 'i00001_png');
  UIUtils.setBtnTouchEnable(disabled, false);
  row('What a tap costs; free; not now', 70, costButton('100', 'i00001_png'), costButton('免费', ''), disabled);

  const titled = head(57, 3, 6);
  titled.setTitle('cj_fonts_new_png');
  row('Heads', 150, head(), head(57), titled);

  // The text repeats the slider's start value by hand: the handler is attached after the value is
  // set. Change both together.
  const value = label('40');
  const slider = Object.assign(new CommHSlider(), { skinName: SLIDER, value: 40 });
  row('A slider', 64, slider, value);
  slider.setHSliderChangeHandler((now) => {
    value.text = now;
  });

  // The first picture is left as it is, to compare the others with.
  row('Grey, tinted, darker', 100,
    picture(() => {}),
    picture((image) => UIUtils.setGrayFilter(image, true)),
    picture((image) => UIUtils.setImageColor(image, 0xe08a2c)),
    picture((image) => UIUtils.setSaturaRate(image, true, 0.5)));
  // The three cases are no number, one digit and three digits, which need different room in the
  // mark.
  row('New', 70, marked(), marked(7), marked(150));
}

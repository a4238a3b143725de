import type { UiImage } from '../../engine/components/UiImage.ts';
import { htmlParser } from '../../core/i18n.ts';
import type { Label } from '../../engine/text/Label.ts';

const PLATE = { alone: 'yszd_img_mzd_png', legion: 'yszd_img_mzd2_png' };

/** The name plate below a fort: its owner, and their legion in a second line. Both texts are markup. */
export function showOwner({ imgName, labName }: { imgName: UiImage; labName: Label }, name: string, legion: string): void {
  imgName.source = legion ? PLATE.legion : PLATE.alone;
  labName.textFlow = htmlParser(legion ? `${name}\n<font size='17' color='#c3b9a5'>${legion}</font>` : name);
}

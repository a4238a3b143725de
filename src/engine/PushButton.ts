import type { Label } from './Label.ts';
import type { UiImage } from './UiImage.ts';
import { Component } from './Component.ts';

export declare class PushButton extends Component {
  label: string | undefined;
  icon: string | undefined;
  enabled: boolean;
  labelDisplay?: Label;
  iconDisplay?: UiImage;
}

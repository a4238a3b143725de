import { Component } from './Component.ts';

export declare class TextInput extends Component {
  text: string;
  prompt: string;
  /** Characters that may be typed, such as "0-9". */
  allowed: string | undefined;
  maxLength: number;
  multiline: boolean;
  textAlign: 'left' | 'center' | 'right';
}

import { Component } from './Component.ts';

/** A component for children added by code, above its own parts. */
export class Panel extends Component {}

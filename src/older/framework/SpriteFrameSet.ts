import { Component } from '#engine/component';

/** A picture for one language. */
export interface SpriteFrameSet {
  readonly language: string;
  readonly spriteFrame: string;
}

export class StateShowCard extends Component {
  static override readonly className: string = 'StateShowCard';
}

export class StateShowWin extends Component {
  static override readonly className: string = 'StateShowWin';
}

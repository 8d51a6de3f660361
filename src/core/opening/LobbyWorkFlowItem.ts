/** Something that has its turn in the lobby. */
export abstract class LobbyWorkFlowItem {
  /** It keeps its place, and all behind it wait as well. */
  isPause = false;
  /** Seconds from its turn until it begins. */
  startDelay = 0;
  /** Seconds from its end until the next one's turn. */
  endDelay = 0;
  /** Its work is done. */
  flowCompleted = false;

  constructor(
    /** A popup's own name, unless it is given another. */
    public flowName: string,
    public sortOrder: number,
  ) {}

  /** The next one may begin. */
  get canOver() {
    return this.flowCompleted && this.endDelay <= 0;
  }

  /** Runs each frame while it is the first. */
  update(dt: number) {
    if (this.isPause) return;
    this.startDelay -= dt;
    if (this.startDelay > 0) return;
    if (this.flowCompleted) this.endDelay -= dt;
    else this.work();
  }

  /** Begins, or looks whether it can by now. */
  protected abstract work(): void;
}

export class LobbyWorkFlowHandlerItem extends LobbyWorkFlowItem {
  constructor(
    name: string,
    order: number,
    private readonly run: () => void,
  ) {
    super(name, order);
  }

  protected override work() {
    this.flowCompleted = true;
    this.run();
  }
}

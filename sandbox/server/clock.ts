/** The operator's time. Tests and curious people can move it. */
export class Clock {
  private offset = 0;

  now(): number {
    return Date.now() + this.offset;
  }

  setOffset(milliseconds: number): void {
    this.offset = milliseconds;
  }
}

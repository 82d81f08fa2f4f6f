/** The operator's time. Controls can change it. */
export class Clock {
  private offset = 0;

  now(): number {
    return Date.now() + this.offset;
  }

  setOffset(milliseconds: number): void {
    this.offset = milliseconds;
  }
}

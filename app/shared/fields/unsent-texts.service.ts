import { inject, Service } from '@angular/core';
import { CurrentPlayerService } from '../../platform/base/current-player.service';

/** Texts by field, whose key is the first letters of its type and period: "dw" = deposits in a week. */
export type FieldTexts = Partial<Record<string, string>>;

/** Limits that a player had typed when his session ended. He finds them when he is back on their page. */
@Service()
export class UnsentLimitsService {
  private player: string | undefined;
  private texts: FieldTexts = {};

  constructor() {
    inject(CurrentPlayerService).uuid.changes.subscribe((player) => {
      if (!player) return;
      if (player !== this.player) this.texts = {};
      this.player = player;
    });
  }

  keep(texts: FieldTexts): void {
    this.texts = texts;
  }

  take(): FieldTexts {
    const { texts } = this;
    this.texts = {};
    return texts;
  }
}

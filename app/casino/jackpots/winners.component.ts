import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { interval, map, merge, scan, Subject, takeUntil } from 'rxjs';
import { jackpotLevels } from '../../platform/casino/jackpot-records';
import { hasContentSite } from '../../platform/content/content-site';
import { nameDialog } from '../../shared/dialogs/name-dialog';
import { ExternalOpeningService } from '../../shared/links/external-opening.service';
import { JackpotLogoComponent } from './jackpot-logo.component';
import { jackpotWinners } from './jackpot-winners';
import { WinnersJackpotListComponent } from './winners-jackpot-list.component';

const turnMs = 6000;

/** The winners of the operator's jackpot, one level at a time. The levels change by themselves until the player does it. */
@Component({
  selector: 'tq-winners',
  template: `
    <div class="head">
      <tq-jackpot-logo />
      <button
        type="button"
        class="icon-btn"
        [attr.aria-label]="'global.close' | translate"
        (click)="close()"
      >
        <i class="icon-close" aria-hidden="true"></i>
      </button>
    </div>
    <div class="turn" [class]="level()">
      <button
        type="button"
        class="icon-btn"
        [attr.aria-label]="'global.back' | translate"
        (click)="steps.next(-1)"
      >
        <i class="icon-default-l icon-arrow-left" aria-hidden="true"></i>
      </button>
      <span [attr.aria-live]="isChosen() ? 'polite' : 'off'">
        <i class="coin" aria-hidden="true"></i>
        {{ 'jackpot.' + level().toLowerCase() | translate }}
      </span>
      <button
        type="button"
        class="icon-btn"
        [attr.aria-label]="'global.next' | translate"
        (click)="steps.next(1)"
      >
        <i class="icon-default-l icon-arrow-right" aria-hidden="true"></i>
      </button>
    </div>
    <tq-winners-jackpot-list [level]="level()" />
    @if (hasInformation) {
      <button type="button" class="btn btn--main" (click)="openInformation()">
        {{ 'global.more-info' | translate }}
      </button>
    }
  `,
  styleUrls: ['./jackpots.css', './winners.component.css'],
  imports: [JackpotLogoComponent, TranslatePipe, WinnersJackpotListComponent],
})
export class WinnersComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly externalOpeningService = inject(ExternalOpeningService);

  protected readonly hasInformation = hasContentSite();
  protected readonly steps = new Subject<number>();
  protected readonly isChosen = toSignal(this.steps.pipe(map(() => true)), { initialValue: false });
  private readonly turn = toSignal(
    merge(
      interval(turnMs).pipe(
        map(() => 1),
        takeUntil(this.steps),
      ),
      this.steps,
    ).pipe(scan((turn, step) => turn + step, 0)),
    { initialValue: 0 },
  );
  private readonly winners = jackpotWinners();
  protected readonly level = computed(() => {
    const winners = this.winners() ?? [];
    const won = jackpotLevels.filter((level) => winners.some(({ type }) => type === level));
    const levels = won.length > 0 ? won : jackpotLevels;
    return levels.at(this.turn() % levels.length)!;
  });

  constructor() {
    nameDialog(this.dialog, 'Jackpot');
  }

  protected async openInformation(): Promise<void> {
    await this.dialog.dismiss();
    await this.externalOpeningService.openExternalLinkPage('jackpot');
  }

  protected close(): void {
    void this.dialog.dismiss();
  }
}

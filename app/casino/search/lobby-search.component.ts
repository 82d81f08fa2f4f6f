import {
  ChangeDetectorRef,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  OnInit,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { LobbySearchService } from '../state/lobby-search.service';

/** The field in which the player types the name of a game. It takes the place of the room bar. */
@Component({
  selector: 'tq-lobby-search',
  templateUrl: './lobby-search.component.html',
  styleUrl: './lobby-search.component.css',
  imports: [TranslatePipe],
})
export class LobbySearchComponent implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly changeDetector = inject(ChangeDetectorRef);
  protected readonly lobbySearchService = inject(LobbySearchService);

  /** The search has closed with the focus inside, which needs another place now. */
  readonly focusLeft = output();

  protected readonly isOpen = signal(false);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  ngOnInit(): void {
    const openings = this.lobbySearchService.getSearchSelectedAsObs();
    openings.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((isOpen) => {
      if (isOpen && !this.isOpen()) this.open();
      else if (!isOpen && this.isOpen()) this.close();
    });
  }

  /** An empty field has found nothing that the player could still want to see. */
  protected closeWhenEmpty(): void {
    if (this.field().nativeElement.value === '') {
      this.lobbySearchService.publishSearchSelected(false);
    }
  }

  private open(): void {
    this.isOpen.set(true);
    this.field().nativeElement.value = this.lobbySearchService.getLobbySearch();
    // The field must be drawn and get the focus within the tap: otherwise phones show no keyboard.
    this.changeDetector.detectChanges();
    this.field().nativeElement.focus();
  }

  private close(): void {
    const field = this.field().nativeElement;
    const hasFocus = field.parentElement!.contains(document.activeElement);
    this.isOpen.set(false);
    field.value = '';
    if (hasFocus) this.focusLeft.emit();
  }
}

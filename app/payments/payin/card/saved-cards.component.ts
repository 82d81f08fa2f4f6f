import { Component, computed, inject, input, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { startWith, switchMap } from 'rxjs';
import { PaytenHelperService } from '../../../platform/payments/payten-helper.service';
import { ChoiceListComponent, ChoiceOption } from '../../choice-list/choice-list.component';
import type { FirstStepForm } from './first-step-form';

/** The choice between a new card, with its brand, and those that the player has saved. */
@Component({
  selector: 'tq-saved-cards',
  templateUrl: './saved-cards.component.html',
  styleUrl: './saved-cards.component.css',
  imports: [ChoiceListComponent, ReactiveFormsModule, TranslatePipe],
})
export class SavedCardsComponent {
  private readonly paytenHelperService = inject(PaytenHelperService);

  /** The masked numbers. */
  readonly savedCards = input<string[]>([]);
  /** The form around, of which this changes card, brand and "save this card". */
  readonly formGroup = input.required<FirstStepForm>();
  /** Brands joined by "#". Without any there is no choice of the brand. */
  readonly cardBrands = input<string>();
  readonly onCardRemoved = output<string>();

  protected readonly openList = signal<'card' | 'brand' | undefined>(undefined);
  private readonly values = toSignal(
    toObservable(this.formGroup).pipe(
      switchMap((form) => form.valueChanges.pipe(startWith(form.value))),
    ),
  );
  protected readonly cardKey = computed(() => this.values()?.cardKey ?? 'new');
  protected readonly cards = computed(() => this.savedCards().map((key) => this.toOption(key)));
  protected readonly selectedCard = computed(() => this.toOption(this.cardKey()));
  protected readonly brands = computed(() =>
    (this.cardBrands() || undefined)?.split('#').map(toBrandOption),
  );
  protected readonly selectedBrand = computed(() => toBrandOption(this.values()?.cardBrand ?? ''));

  protected toggle(list: 'card' | 'brand', isOpen: boolean): void {
    if (isOpen) this.openList.set(list);
    else if (this.openList() === list) this.openList.set(undefined);
  }

  protected removeSavedCard(card: string): void {
    this.onCardRemoved.emit(card);
    if (this.cardKey() === card) this.formGroup().controls.cardKey.setValue('new');
  }

  private toOption(key: string): ChoiceOption {
    const brand = this.paytenHelperService.detectBrand(key);
    return { key, name: key, brand, canBeDeleted: true };
  }
}

const toBrandOption = (brand: string): ChoiceOption => ({ key: brand, name: brand, brand });

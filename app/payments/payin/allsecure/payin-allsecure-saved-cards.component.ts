import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, inject, input, linkedSignal, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { startWith, switchMap } from 'rxjs';
import { ClickOutsideDirective } from '../../../shared/events/click-outside.directive';
import { AllSecureSavedCard, PaymentForm } from './allsecure-saved-card';

const pictures = ['visa', 'mastercard', 'maestro', 'dinacard'];

/**
 * The choice between a new card and those that the player has saved. On the page it is a field with a list
 * below it. In a dialog the list stands in the form.
 */
@Component({
  selector: 'tq-payin-allsecure-saved-cards',
  templateUrl: './payin-allsecure-saved-cards.component.html',
  styleUrl: './payin-allsecure-saved-cards.component.css',
  host: { '(keydown.escape)': 'close($event)' },
  imports: [ClickOutsideDirective, NgTemplateOutlet, TranslatePipe],
})
export class PayinAllsecureSavedCardsComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The form around, of which this sets `cardInfo`. */
  readonly formGroup = input.required<PaymentForm>();
  readonly savedCards = input.required<AllSecureSavedCard[]>();
  readonly isModal = input(false);
  readonly cardRemoved = output<AllSecureSavedCard>();
  /** The player has opened or closed the list. */
  readonly cardSaved = output();

  /** Whether the list is open. */
  protected readonly collapseCardList = linkedSignal(() => this.isModal());
  protected readonly newCardInfo = new AllSecureSavedCard('new');
  protected readonly chosen = toSignal(
    toObservable(this.formGroup).pipe(
      switchMap(({ controls: { cardInfo } }) =>
        cardInfo.valueChanges.pipe(startWith(cardInfo.value)),
      ),
    ),
    { initialValue: new AllSecureSavedCard() },
  );

  protected toggle(): void {
    this.collapseCardList.update((isOpen) => !isOpen);
    this.cardSaved.emit();
  }

  protected close(event?: Event): void {
    if (this.isModal() || !this.collapseCardList()) return;
    event?.preventDefault();
    this.collapseCardList.set(false);
    if (event) this.focusField();
  }

  protected choose(card: AllSecureSavedCard): void {
    this.formGroup().controls.cardInfo.setValue(card);
    // In a dialog the form hides the list when it shows the fields of a new card.
    if (this.isModal()) return;
    this.collapseCardList.set(false);
    this.focusField();
  }

  protected remove(card: AllSecureSavedCard): void {
    this.cardRemoved.emit(card);
    if (this.chosen().cardNumber === card.cardNumber) {
      this.formGroup().controls.cardInfo.setValue(new AllSecureSavedCard());
    }
    this.collapseCardList.set(true);
  }

  /** Undefined for brands without a picture. */
  protected pictureOf({ cardBrand }: AllSecureSavedCard): string | undefined {
    const brand = cardBrand?.toLowerCase() ?? '';
    return pictures.includes(brand) ? `assets/payment/${brand}.svg` : undefined;
  }

  /** The chosen entry goes with the list, and the focus would be lost with it. */
  private focusField(): void {
    this.host.querySelector<HTMLElement>('.field--pick')?.focus();
  }
}

/*
 * Offers the saved cards and a new card as one list, and writes the choice into the `cardInfo`
 * control of the form around it. That control alone holds the choice: `chosen` reads it back, so a
 * value set from outside shows here too. Entries are told apart by card number, with 'new' for the
 * new card. Deleting only asks the parent, and the card stays in the list until the parent passes
 * other `savedCards`.
 */
import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { startWith, switchMap } from 'rxjs';
import { ChoiceListComponent } from '../../choice-list/choice-list.component';
import { AllSecureSavedCard, PaymentForm } from './allsecure-saved-card';

/** The choice between a new card and those that the player has saved. */
@Component({
  selector: 'tq-payin-allsecure-saved-cards',
  template: `
    @let newCard = { key: 'new', name: 'card_payment.new_card' | translate };
    @let noCard = { key: '', name: 'choose_an_option' | translate };
    @let options = [newCard].concat(cards());
    <tq-choice-list
      fieldId="allsecure-choice"
      [label]="'card_payment.payment_option' | translate"
      [options]="options"
      [chosen]="chosen()?.cardNumber === 'new' ? newCard : (chosenCard() ?? noCard)"
      [isInline]="isModal()"
      [isOpen]="collapseCardList()"
      (isOpenChange)="toggle($event)"
      (choose)="choose($event)"
      (delete)="remove($event)"
    />
  `,
  imports: [ChoiceListComponent, TranslatePipe],
})
export class PayinAllsecureSavedCardsComponent {
  /** The form around, of which this sets `cardInfo`. */
  readonly formGroup = input.required<PaymentForm>();
  readonly savedCards = input.required<AllSecureSavedCard[]>();
  /** In a dialog the list is always open, and stands in the form. */
  readonly isModal = input(false);
  readonly cardRemoved = output<AllSecureSavedCard>();
  /** The player has opened or closed the list. */
  readonly cardSaved = output();

  /** Whether the list is open. */
  protected readonly collapseCardList = linkedSignal(() => this.isModal());
  /**
   * A required input has no value yet while fields are set up, so the control is reached through
   * an observable and `chosen` is undefined at first. `valueChanges` leaves out the present value,
   * hence `startWith`.
   */
  protected readonly chosen = toSignal(
    toObservable(this.formGroup).pipe(
      switchMap(({ controls: { cardInfo } }) =>
        cardInfo.valueChanges.pipe(startWith(cardInfo.value)),
      ),
    ),
  );
  protected readonly cards = computed(() =>
    this.savedCards().map(({ cardNumber, cardBrand: brand }) => ({
      key: cardNumber,
      name: cardNumber,
      brand,
      canBeDeleted: true,
    })),
  );
  protected readonly chosenCard = computed(() =>
    this.cards().find(({ key }) => key === this.chosen()?.cardNumber),
  );

  protected toggle(isOpen: boolean): void {
    this.collapseCardList.set(isOpen);
    this.cardSaved.emit();
  }

  /**
   * The key 'new' matches no saved card, so `find` gives undefined and a fresh card stands in.
   */
  protected choose(cardNumber: string): void {
    this.take(this.find(cardNumber) ?? new AllSecureSavedCard('new'));
  }

  /**
   * The choice is dropped at once, without waiting for the parent's answer.
   */
  protected remove(cardNumber: string): void {
    this.cardRemoved.emit(this.find(cardNumber)!);
    if (this.chosen()?.cardNumber === cardNumber) this.take(new AllSecureSavedCard());
  }

  private find(number: string): AllSecureSavedCard | undefined {
    return this.savedCards().find(({ cardNumber }) => cardNumber === number);
  }

  private take(card: AllSecureSavedCard): void {
    this.formGroup().controls.cardInfo.setValue(card);
  }
}

import { booleanAttribute, Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { startWith, switchMap } from 'rxjs';
import { serverText } from '../markup/server-text';

/** Faults that the operator has found. He also says in his own words what is wrong. */
const operatorsFaults = ['notAvailable', 'notValid', 'notMatch'];
const somethingWrong = 'registration.check_field';

/**
 * A field of a form: its label, the line around it, and below it what is wrong. The field itself stands
 * inside and carries `tqFieldInput`, pictures and buttons beside it.
 */
@Component({
  selector: 'tq-form-field',
  templateUrl: './form-field.component.html',
  styleUrl: './form-field.component.css',
  imports: [TranslatePipe],
})
export class FormFieldComponent {
  /** Id of the input or button inside. */
  readonly fieldId = input.required<string>();
  readonly label = input.required<string>();
  readonly control = input.required<AbstractControl>();
  /** The operator's text about the field. */
  readonly message = input('');
  /** The operator has refused the field without a text of its own. */
  readonly refused = input(false);
  /**
   * Keys of the client's own texts, by fault, where there is more to say than that the field is empty or
   * wrong. They show once the player has left the field, or at once when he has not written what is in it.
   */
  readonly faultTexts = input<Partial<Record<string, string>>>({});
  /** What these texts name, such as the longest number. */
  readonly faultDetails = input<Record<string, string | number>>({});
  readonly errorId = input<string>();
  /** Also marks what the player has typed without a fault. */
  readonly marksRight = input(false, { transform: booleanAttribute });

  private readonly change = toSignal(
    toObservable(this.control).pipe(
      switchMap((control) => control.events.pipe(startWith(undefined))),
    ),
  );
  /** The names of the faults, and whether it is time to tell them. */
  private readonly state = computed(
    () => {
      this.change();
      const control = this.control();
      const faults = Object.keys(control.errors ?? {});
      const isEmpty = !control.value;
      const isTyped = control.touched && control.dirty;
      return { faults, isDue: control.touched || (control.pristine && !isEmpty), isEmpty, isTyped };
    },
    { equal: (one, other) => JSON.stringify(one) === JSON.stringify(other) },
  );

  readonly lineId = computed(() => this.errorId() ?? `${this.fieldId()}-fault`);
  readonly isWrong = computed(() => {
    const { faults, isDue } = this.state();
    return (isDue && faults.length > 0) || this.message() !== '' || this.refused();
  });
  protected readonly isRight = computed(
    () => this.marksRight() && this.state().isTyped && !this.isWrong(),
  );
  protected readonly operatorsText = computed(() => {
    const isHisMatter = this.state().faults.every((fault) => operatorsFaults.includes(fault));
    return isHisMatter ? serverText(this.message()) : '';
  });
  protected readonly ownText = computed(() => {
    const { faults, isDue, isEmpty } = this.state();
    if (!isDue || faults.length === 0) return this.refused() ? somethingWrong : undefined;
    const texts = this.faultTexts();
    const fault = faults.find((name) => texts[name]);
    if (fault) return texts[fault];
    return isEmpty ? 'register.err_username_is_null' : somethingWrong;
  });
}

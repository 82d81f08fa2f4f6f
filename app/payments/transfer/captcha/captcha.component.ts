/*
 * Loads the provider's script, draws its check box into the page and passes each answer on through
 * `resolved`. Loading starts after the first render and ends with a widget number or with a notice
 * whose button starts `load` again. That number is what `reset` needs, so a reset before the box
 * is drawn does nothing.
 */
import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { textOf } from '../../../platform/base/configuration/settings';
import {
  callScript,
  loadScript,
  runsInTime,
  scriptAddress,
} from '../../../platform/base/outside/outside-scripts';
import { FaceService } from '../../../platform/start-up/face.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { findRecaptcha } from './recaptcha';

/** The check box with which a player proves that he is no program. The provider's script draws it. */
@Component({
  selector: 'tq-captcha',
  template: `
    @if (isMissing()) {
      <tq-not-loaded text="captcha.not_loaded" (tryAgain)="load()" />
    } @else if (widget() === undefined) {
      <div class="spin spin--list" aria-hidden="true"></div>
    }
    <div #place></div>
  `,
  styles: `
    :host {
      display: block;
      /* The provider's box has this height. */
      min-height: 78px;
    }
  `,
  imports: [NotLoadedComponent],
})
export class CaptchaComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly faceService = inject(FaceService);

  /** The answer that the operator checks, and "" when it has expired. */
  readonly resolved = output<string>();

  protected readonly isMissing = signal(false);
  protected readonly widget = signal<number | undefined>(undefined);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');

  constructor() {
    // The box is drawn into the `#place` element, which exists only once the view has been
    // rendered.
    afterNextRender(() => void this.load());
  }

  /** Asks the player again. */
  reset(): void {
    const widget = this.widget();
    // Compared with undefined because 0 is a valid widget number: the first box on a page gets it.
    if (widget !== undefined) callScript(() => findRecaptcha()?.reset(widget));
  }

  protected async load(): Promise<void> {
    this.isMissing.set(false);
    const isReady = await runsInTime(
      loadScript(scriptAddress('recaptcha')).then((runs) => runs && this.whenReady()),
    );
    const isLight = await firstValueFrom(this.faceService.getBackgroundThemeFavSubject());
    // Both waits above take time: the component may be gone by now, or another call of `load` may
    // have drawn the box. A second one must not go into the same place.
    if (this.destroyRef.destroyed || this.widget() !== undefined) return;
    if (isReady) callScript(() => this.draw(isLight ? 'light' : 'dark'));
    // Covers a script that was not ready as well as a drawing that gave no number: in both cases
    // `widget` is still undefined.
    this.isMissing.set(this.widget() === undefined);
  }

  /** The script loads another one before it can draw. */
  private whenReady(): Promise<boolean> {
    return new Promise((resolve) => findRecaptcha()?.ready(() => resolve(true)));
  }

  private draw(theme: 'light' | 'dark'): void {
    const number = findRecaptcha()?.render(this.place().nativeElement, {
      sitekey: textOf('recaptcha_public_key'),
      theme,
      callback: (answer) => this.resolved.emit(answer),
      'expired-callback': () => this.resolved.emit(''),
    });
    this.widget.set(number);
  }
}

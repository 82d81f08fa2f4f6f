import {
  afterNextRender,
  booleanAttribute,
  Component,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY, forkJoin, Observable, startWith, Subject, switchMap, tap } from 'rxjs';
import { answeredInTime } from '../../platform/base/requests/answered-in-time';
import { retryBriefly } from '../../platform/base/requests/retry-pause';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { ExternalLinkService } from '../../platform/content/external-link.service';
import { latePart } from '../client-parts';
import { NotLoadedComponent } from '../not-loaded/not-loaded.component';

/** Shows a page of the operator's content site. Everything that the client shows of this site is shown here. */
@Component({
  selector: 'tq-content-page',
  templateUrl: './content-page.component.html',
  styleUrl: './content-page.component.css',
  // The styles must also reach the operator's markup, which has no attributes of this component.
  encapsulation: ViewEncapsulation.None,
  imports: [NotLoadedComponent, TranslatePipe],
})
export class ContentPageComponent {
  private readonly injector = inject(Injector);
  private readonly externalLinkService = inject(ExternalLinkService);
  protected readonly authStateService = inject(AuthStateService);

  /** Where the site answers with the page. While it is undefined, the page is awaited; "" has no page. */
  readonly address = input.required<string | undefined>();
  /** Without the text the place stays empty, also while it loads. */
  readonly optional = input(false, { transform: booleanAttribute });
  /** Changes the markup before it is shown. */
  readonly adapt = input<(markup: string) => string>(String);
  /** The markup as the site has sent it. */
  readonly arrived = output<string>();

  readonly state = signal<'loading' | 'shown' | 'missing' | 'failed'>('loading');
  protected readonly tries = new Subject<void>();
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');

  constructor() {
    toObservable(this.address)
      .pipe(
        switchMap((address) =>
          this.tries.pipe(
            startWith(undefined),
            switchMap(() => this.load(address)),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  private load(address: string | undefined): Observable<unknown> {
    this.state.set(address === '' ? 'missing' : 'loading');
    if (!address) return EMPTY;
    return forkJoin([
      this.externalLinkService.getWordPressJsonPage(address).pipe(retryBriefly()),
      latePart(() => import('./page-markup.service')),
    ]).pipe(
      answeredInTime,
      tap(([pages, { PageMarkupService }]) => {
        const markup = pages?.[0]?.content?.rendered;
        if (markup) {
          const place = this.place().nativeElement;
          const pageMarkupService = this.injector.get(PageMarkupService);
          pageMarkupService.show(place, this.adapt()(markup));
          this.arrived.emit(markup);
          afterNextRender(() => pageMarkupService.showPartOfAddress(place), {
            injector: this.injector,
          });
        }
        this.state.set(markup ? 'shown' : 'missing');
      }),
      catchError((error: unknown) => {
        console.error('Content page not loaded', error);
        this.state.set('failed');
        return EMPTY;
      }),
    );
  }
}

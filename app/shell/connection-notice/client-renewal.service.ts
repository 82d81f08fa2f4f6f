import { inject, Injector, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { tabStorage } from '../../platform/base/browser-storage';
import { UnfinishedWorkService } from '../../platform/base/unfinished-work.service';

/** The clients for which this tab was loaded anew. */
const storageKey = 'renewed-for';

/** A new start that the player decides on. */
interface Offer {
  /** Key of the text. */
  text: string;
  load: () => void;
}

/** Loads the page anew where only that helps, and not unasked over what the player has begun. */
@Service()
export class ClientRenewalService {
  // The error handler has this service made before anything else stands.
  private readonly injector = inject(Injector);
  private readonly unfinishedWorkService = inject(UnfinishedWorkService);
  private readonly touchedFields = new Set<HTMLInputElement>();

  readonly offer = signal<Offer | undefined>(undefined);

  constructor() {
    document.addEventListener('input', ({ target }) =>
      this.touchedFields.add(target as HTMLInputElement),
    );
    addEventListener('client-incomplete', (event) => {
      event.preventDefault();
      this.offerReload();
    });
  }

  /** For a gap in the page. A newer client fills it as well. */
  offerReload(): void {
    const reload = { text: 'global.page_incomplete', load: () => location.reload() };
    this.offer.update((offer) => offer ?? reload);
  }

  /**
   * Brings a newer client at this address. False when that has been tried: during a release old and new
   * files stand side by side, and every new start may end with the old ones.
   */
  renew(client: string, address: string): boolean {
    const tried = tabStorage.getItem(storageKey)?.split(' ') ?? [];
    if (tried.includes(client)) return false;
    const note = () => tabStorage.setItem(storageKey, [...tried, client].join(' '));
    const hasPage = this.injector.get(Router).lastSuccessfulNavigation() !== null;
    const mustAsk = hasPage && this.hasUnfinished();
    // A tab that stores nothing would not know afterwards that it has been loaded anew.
    if (!mustAsk && note()) {
      location.assign(address);
      return true;
    }
    const load = () => {
      note();
      location.assign(address);
    };
    if (hasPage) this.offer.set({ text: 'global.newer_client', load });
    return hasPage;
  }

  private hasUnfinished(): boolean {
    return (
      this.unfinishedWorkService.exists() ||
      [...this.touchedFields].some(({ isConnected, value }) => isConnected && value !== '')
    );
  }
}

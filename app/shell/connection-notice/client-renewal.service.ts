import { inject, Injector, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { UnfinishedWorkService } from '../../platform/base/session/unfinished-work.service';
import { tabStorage } from '../../platform/base/storage/browser-storage';
import { thisClient } from '../served-client';

/** Marks of the clients that this tab has run or has reloaded for. */
const storageKey = 'renewed-for';

/** A reload that the player is asked about. */
interface Offer {
  /** Key of the text. */
  text: string;
  load: () => void;
}

/**
 * Reloads the page where nothing else helps. It asks first when the player could lose what he has begun.
 */
@Service()
export class ClientRenewalService {
  // The error handler creates this service before anything else exists, so it fetches
  // others only when needed.
  private readonly injector = inject(Injector);
  private readonly unfinishedWorkService = inject(UnfinishedWorkService);
  /** Weak, so that fields of closed pages do not stay in memory. */
  private readonly touchedFields = new WeakSet<EventTarget>();

  readonly offer = signal<Offer | undefined>(undefined);

  constructor() {
    document.addEventListener('input', ({ target }) => this.touchedFields.add(target!));
    addEventListener('client-incomplete', (event) => {
      event.preventDefault();
      this.offerReload();
    });
  }

  /** Offers a reload when a part of the page is missing. Loading a newer client fills the gap as well. */
  offerReload(): void {
    const reload = { text: 'global.page_incomplete', load: () => location.reload() };
    this.offer.update((offer) => offer ?? reload);
  }

  /** Loads this client again, at the address of the wanted page if there is one. */
  reload(address?: string): void {
    const load = () => (address ? location.assign(address) : location.reload());
    if (this.hasUnfinished()) this.offer.set({ text: 'global.page_incomplete', load });
    else load();
  }

  /**
   * Loads a newer client at this address. Returns false when this tab has tried or run that one before:
   * during a release some servers still send the old files, and the tab would reload without end.
   */
  renew(client: string, address: string): boolean {
    const tried = tabStorage.getItem(storageKey)?.split(' ') ?? [];
    if (tried.includes(client)) return false;
    const note = () => tabStorage.setItem(storageKey, [...tried, thisClient(), client].join(' '));
    const hasPage = this.injector.get(Router).lastSuccessfulNavigation() !== null;
    const mustAsk = hasPage && this.hasUnfinished();
    // Without storage the tab would forget that it has reloaded and do it again, so the player is asked.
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
    const fields = document.querySelectorAll<HTMLInputElement>('input, select, textarea');
    const isTouched = (field: HTMLInputElement) =>
      field.value !== '' && this.touchedFields.has(field);
    return this.unfinishedWorkService.exists() || [...fields].some(isTouched);
  }
}

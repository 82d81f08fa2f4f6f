import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { NEVER, Subject } from 'rxjs';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { NavService } from '../../shared/links/nav.service';
import { ToolbarHandlerService } from './toolbar-handler.service';

describe('ToolbarHandlerService', () => {
  it.each([
    { address: 'sr/turniri', step: 'page sr/turniri' },
    { address: '/sr/rezultati', step: 'link /sr/rezultati' },
    { address: 'en/results', step: 'link en/results' },
    { address: 'https://example.com/', step: 'link https://example.com/' },
  ])('opens $address as a $step', async ({ address, step }) => {
    const steps: string[] = [];
    const note = (kind: string) => (opened: string) => void steps.push(`${kind} ${opened}`);
    const addresses = new Subject<string>();
    TestBed.configureTestingModule({
      providers: [
        {
          provide: ToolbarService,
          useValue: { navigateObservable: () => addresses, getAlertSubject: () => NEVER },
        },
        { provide: LocaleStateService, useValue: { getLocale: () => 'sr' } },
        { provide: NavController, useValue: { navigateForward: note('page') } },
        { provide: NavService, useValue: { openLink: note('link') } },
      ],
    });
    TestBed.inject(ToolbarHandlerService).init();

    addresses.next(address);
    await vi.waitFor(() => expect(steps).toEqual([step]));
  });
});

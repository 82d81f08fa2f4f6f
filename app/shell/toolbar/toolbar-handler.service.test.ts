import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { NEVER, Subject } from 'rxjs';
import { ToolbarNavigationEvent } from '../../platform/start-up/toolbar-item';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';
import { ToolbarHandlerService } from './toolbar-handler.service';

describe('ToolbarHandlerService', () => {
  it.each<[string, ToolbarNavigationEvent, unknown[]]>([
    [
      'opens pages of the client in place',
      { type: 'forward', route: 'sr/turniri' },
      [['page', 'sr/turniri']],
    ],
    [
      'opens outside addresses in the browser',
      { type: 'external', route: 'https://example.com/' },
      [['browser', 'https://example.com/']],
    ],
  ])('%s', (_, event, expected) => {
    const steps: unknown[] = [];
    const note =
      (step: string) =>
      (...values: unknown[]) =>
        void steps.push([step, ...values]);
    const events = new Subject<ToolbarNavigationEvent>();
    TestBed.configureTestingModule({
      providers: [
        {
          provide: ToolbarService,
          useValue: { navigateObservable: () => events, getAlertSubject: () => NEVER },
        },
        { provide: NavController, useValue: { navigateForward: note('page') } },
        {
          provide: InAppBrowserService,
          useValue: { openExternalLinkInDefaultBrowser: note('browser') },
        },
      ],
    });
    TestBed.inject(ToolbarHandlerService).init();

    events.next(event);
    expect(steps).toEqual(expected);
  });
});

import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { PreviousRouteService } from './previous-route.service';

it('returns the previous and the current screen, whatever path a dialog shows', async () => {
  const paths = ['start', 'offer', 'login', 'home'];
  TestBed.configureTestingModule({
    providers: [provideRouter(paths.map((path) => ({ path, children: [] })))],
  });
  const service = TestBed.inject(PreviousRouteService);
  const router = TestBed.inject(Router);
  const screens = () => [service.getPreviousUrl(), service.getCurrentUrl()];

  await router.navigateByUrl('/start');
  await router.navigateByUrl('/home', { replaceUrl: true });
  expect(screens()).toEqual(['/home', '/home']);

  await router.navigateByUrl('/offer?sport=S');
  TestBed.inject(Location).replaceState('/login');
  expect(screens()).toEqual(['/home', '/offer?sport=S']);
});

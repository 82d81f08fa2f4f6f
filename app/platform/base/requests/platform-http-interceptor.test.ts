import { HttpClient } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../../testing';
import { AuthStateService } from '../session/auth-state.service';

it.each([
  { url: '/ovix/offer.json', identity: 'Bearer ana' },
  { url: 'https://content.example/ovix/page', identity: null },
  { url: '/ovixen/page', identity: null },
  { url: '/assets/logo.svg', identity: null },
])('a request to $url carries the identity "$identity"', ({ url, identity }) => {
  const authStateService = { getToken: () => 'ana' };
  TestBed.configureTestingModule({
    providers: [providePlatform(), { provide: AuthStateService, useValue: authStateService }],
  });

  TestBed.inject(HttpClient).get(url).subscribe();

  const { request } = TestBed.inject(HttpTestingController).expectOne(url);
  expect(request.headers.get('Authorization')).toBe(identity);
});

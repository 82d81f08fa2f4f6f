import { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { AuthStateService } from '../account/auth-state.service';
import { DomainService } from './domain.service';
import { LocaleStateService } from './locale-state.service';

/** Adds language and identity to requests for the platform's own addresses, and to no others. */
@Service({ autoProvided: false })
export class PlatformHttpInterceptor implements HttpInterceptor {
  private readonly domainService = inject(DomainService);
  private readonly authStateService = inject(AuthStateService);
  private readonly localeStateService = inject(LocaleStateService);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (!this.domainService.isPlatformAddress(request.url)) return next.handle(request);
    const headers: Record<string, string> = {
      'Accept-Language': this.localeStateService.getLocale(),
    };
    if (this.authStateService.isAuthenticated()) {
      headers['Authorization'] = `Bearer ${this.authStateService.getToken()}`;
    }
    return next.handle(request.clone({ setHeaders: headers }));
  }
}

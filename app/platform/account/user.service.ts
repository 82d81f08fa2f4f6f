import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, defaultIfEmpty, defer, map, Observable, of, takeUntil, tap } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import type { StartPage } from '../base/configuration/global-config';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import { retryBriefly } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import type { DocumentUpload, StartPageRequest } from './account-requests';
import type { AccountBalance, ActiveWithdrawalRequest } from './balance-records';
import { BalanceService } from './balance.service';
import type { BankAccountVerification } from './bank-account-records';
import type { BettingShopLocation } from './betting-shop-location';
import type { DocumentMediaType, DocumentType } from './document-records';
import type { PlayerReply, UserDetails } from './player-records';
import { UserInfoService } from './user-info.service';

/** A photo takes a while on a weak line. */
const uploadSeconds = 90;

/** What the operator keeps for the logged-in player. */
@Service()
export class UserService {
  private readonly http = inject(HttpClient);
  private readonly platform = inject(DomainService).getAddress();
  private readonly address = `${this.platform}/account`;
  private readonly authStateService = inject(AuthStateService);
  private readonly balanceService = inject(BalanceService);
  private readonly userInfoService = inject(UserInfoService);

  /** null when nobody is logged in, and when the account cannot be read. */
  getUserAccountInfo(): Observable<AccountBalance | null> {
    return this.read<AccountBalance>('balance').pipe(
      retryBriefly(),
      catchError(() => of(null)),
      map((account) => account && { ...account, ...this.balanceService.newer(account) }),
    );
  }

  /** null when nobody is logged in. A failed read is an error. */
  getUserDetailsForm(): Observable<UserDetails | null> {
    return answeredInTime(this.read<UserDetails>('details').pipe(retryBriefly()));
  }

  getActiveWithdrawalRequest(): Observable<ActiveWithdrawalRequest | null> {
    return this.read('withdrawal');
  }

  /** All betting shops of the operator. Readable without a login. */
  getLocationsForDisplay(): Observable<BettingShopLocation[]> {
    return this.readLocations('locationForDisplay');
  }

  /** The betting shops where players can collect a withdrawal. */
  getLocationsForWithdrawal(): Observable<BettingShopLocation[]> {
    return this.readLocations('locationForWithdrawal');
  }

  updateAndSaveUserWithHomePage(page?: StartPage): Observable<unknown> {
    return answeredInTime(
      this.http.post<PlayerReply>(`${this.address}/home-page`, { page } satisfies StartPageRequest),
    ).pipe(
      // After a logout, a late answer would bring the player back.
      takeUntil(this.authStateService.ended),
      tap((reply) => this.userInfoService.accept(reply)),
    );
  }

  /** The accounts to which the player pays out or wants to, whatever the operator thinks of them. */
  getBankAccounts(): Observable<OvixResponse<BankAccountVerification[]>> {
    const address = `${this.address}/bank-accounts`;
    return answeredInTime(
      this.http.get<OvixResponse<BankAccountVerification[]>>(address).pipe(retryBriefly()),
    );
  }

  /** With the type "CC" the document proves that the bank account with this number is the player's. */
  uploadVerificationDocument(
    base64: string,
    documentType: DocumentType,
    mediaType: DocumentMediaType | undefined,
    timeMs: number,
    accountNumber?: string,
  ): Observable<OvixResponse> {
    const document: DocumentUpload = { base64, documentType, mediaType, timeMs, accountNumber };
    return answeredInTime(
      this.http.post<OvixResponse>(`${this.address}/documents`, document),
      uploadSeconds,
    );
  }

  private readLocations(list: string): Observable<BettingShopLocation[]> {
    return this.http.get<BettingShopLocation[] | null>(`${this.platform}/${list}.json`).pipe(
      retryBriefly(),
      answeredInTime,
      map((locations) => locations ?? []),
    );
  }

  /** null when nobody is logged in, also when the player logs out before the answer arrives. */
  private read<T>(path: string): Observable<T | null> {
    return defer(() =>
      this.authStateService.isAuthenticated()
        ? this.http
            .get<T | null>(`${this.address}/${path}`)
            .pipe(takeUntil(this.authStateService.ended), defaultIfEmpty(null))
        : of(null),
    );
  }
}

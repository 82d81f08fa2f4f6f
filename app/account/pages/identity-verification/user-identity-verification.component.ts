/*
 * Sends a picture of the player's document to the operator and offers an outside provider as the
 * other way. The child widget owns the picture; this form reads it on submit, checks its size and
 * keeps it in a list of open uploads until the answer has been dealt with. Choosing another kind
 * of document discards the picture, so that it cannot go out under the wrong kind. The list of
 * documents sent earlier gives each kind its state and is read again after an accepted upload.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { EMPTY, filter, firstValueFrom, map } from 'rxjs';
import { BlinkingService } from '../../../platform/account/blinking.service';
import { mediaTypeOf, type DocumentType } from '../../../platform/account/document-records';
import { SentDocumentsService } from '../../../platform/account/sent-documents.service';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { UserService } from '../../../platform/account/user.service';
import { isSwitchedOn } from '../../../platform/base/configuration/settings';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { base64Of, sizeOf } from '../../../shared/pictures/shrink-picture';
import { playerText } from '../../../shared/player-text';
import { FinishRegistrationService } from '../../../shared/player/finish-registration.service';
import { toWayState, unknownWay } from '../../../shared/player/way-state';
import { UploadImgVerificationComponent } from './upload-img-verification.component';

/**
 * The selected option is an index into this list, so its order has to agree with the order of the
 * options on the page.
 */
const kinds: { label: string; documentType: DocumentType }[] = [
  { label: 'pio.identity-verification.identity-card', documentType: 'ID' },
  { label: 'pio.identity-verification.passport', documentType: 'P' },
  { label: 'pio.identity-verification.selfie', documentType: 'SF' },
];

/** Ends of the texts that say what the operator thinks of a document. */
const stateOf = (approved: boolean | null) =>
  approved === null ? 'waiting' : approved ? 'accepted' : 'refused';

/**
 * For the prepared picture, which has to stay below it. The widget has its own limit for dropped
 * files.
 */
const maxImageSizeMb = 1;

/** The player sends a picture of a document, or lets the outside provider check him. */
@Component({
  selector: 'tq-user-identity-verification',
  templateUrl: './user-identity-verification.component.html',
  styleUrls: ['../../../shared/fields/radio-row.css', './user-identity-verification.component.css'],
  imports: [TranslatePipe, UploadImgVerificationComponent],
})
export class UserIdentityVerificationComponent {
  private readonly authStateService = inject(AuthStateService);
  private readonly userService = inject(UserService);
  private readonly dialogService = inject(DialogService);
  private readonly finishRegistrationService = inject(FinishRegistrationService);
  protected readonly viewTypeService = inject(ViewTypeService);
  private readonly sentDocumentsService = inject(SentDocumentsService);
  private readonly text = playerText();

  /**
   * Throws when it is read before the view exists. The methods here read it only in answer to the
   * player.
   */
  protected readonly capture = viewChild.required(UploadImgVerificationComponent);
  private readonly documents = toSignal(this.sentDocumentsService.follow(), { initialValue: [] });
  protected readonly kinds = computed(() =>
    kinds.map((kind) => {
      // find() stops at the first match, so this is the newest one only as long as the list comes
      // with the newest first.
      const newest = this.documents().find(
        ({ documentType }) => documentType === kind.documentType,
      );
      // Undefined means that nothing of this kind was sent, while "waiting" means that it was sent
      // but not yet decided.
      return { ...kind, state: newest && stateOf(newest.approved) };
    }),
  );
  protected readonly selectedOption = signal(0);
  /** The pictures that are on their way. The player may send the next one before the answer. */
  protected readonly uploads = signal<string[]>([]);

  /**
   * Stays undefined until a player is known, as null is filtered out.
   */
  private readonly documentStatus = toSignal(
    inject(UserInfoService)
      .getUserInfoSubs()
      .pipe(
        filter((player) => player !== null),
        map((player) => player.documentStatus),
      ),
  );
  /**
   * The switch is read once, when the form is created. If it is off, the provider is not asked at
   * all and the state remains unknownWay.
   */
  private readonly blinking = toSignal(
    isSwitchedOn('BLINKING_VERIFICATION_ENABLE')
      ? inject(BlinkingService).initVerificationBlinking().pipe(map(toWayState))
      : EMPTY,
    { initialValue: unknownWay },
  );
  /**
   * An unknown document status does not hold the offer back; only the status 1 does.
   */
  protected readonly canVerifyFast = computed(() => {
    const { status, url } = this.blinking();
    return url && status !== 'COMPLETED' && this.documentStatus() !== 1;
  });

  protected submitLineChange(option: number): void {
    this.selectedOption.set(option);
    // Also drops a picture that is still being prepared, which would otherwise turn up under the
    // new kind.
    this.capture().discardUploadedPhoto();
  }

  protected async submitVerificationForm(): Promise<void> {
    const picture = this.capture().imgUrl1();
    // Compares the whole data address, so a second press with the same picture does nothing, while
    // a new picture may go out.
    if (!picture || this.uploads().includes(picture)) return;
    if (sizeOf(picture) < maxImageSizeMb * 1_048_576) await this.finishUpload(picture);
    else {
      const text = this.text('profile.document-verification.msg_invalid_size');
      await this.tell(text.replace('%s', String(maxImageSizeMb)));
    }
  }

  protected openBlinkingVerificationExternal(): void {
    void this.finishRegistrationService.openBlinkingPage(this.blinking().url, {
      encodesWayBack: true,
    });
  }

  private async finishUpload(picture: string): Promise<void> {
    const base64 = base64Of(picture);
    // Read before the first await, since the player may choose another kind while the upload is on
    // its way.
    const { documentType } = kinds[this.selectedOption()];
    // Entered before the request starts, so that even an immediate second press finds it.
    this.uploads.update((pictures) => [...pictures, picture]);
    try {
      // Rejects when the request fails or ends without a value, which leads to the general text
      // below.
      const { ovixResponseStatus, message } = await firstValueFrom(
        this.userService.uploadVerificationDocument(
          base64,
          documentType,
          mediaTypeOf(base64),
          Date.now(),
        ),
      );
      if (ovixResponseStatus === 'OK') this.sentDocumentsService.readAgain();
      // The player may already have taken the picture of his next document.
      if (ovixResponseStatus === 'OK' && this.capture().imgUrl1() === picture) {
        this.capture().discardUploadedPhoto();
      }
      // A refusal is an ordinary answer with another status, so its message is shown here as well.
      await this.tell(message);
    } catch {
      // The player already knows that his session has ended.
      if (!this.authStateService.isAuthenticated()) return;
      await this.tell(this.text('profile.payment_error_init'));
    } finally {
      // Runs after a failure, too, so that the same picture can be sent again.
      this.uploads.update((pictures) => pictures.filter((one) => one !== picture));
    }
  }

  private async tell(message: string): Promise<void> {
    const header = this.text('profile.document-verification.msg_header');
    await this.dialogService.openAlert({ header, message, buttons: ['OK'] });
  }
}

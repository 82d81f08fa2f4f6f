import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { NativeBridge, type PhotoRequest } from '../../../platform/native/native-bridge';
import { MissingPart } from '../../../shared/client-parts';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { DragAndDropDirective } from '../../../shared/pictures/drag-and-drop.directive';
import { PhotoFrameComponent } from '../../../shared/pictures/photo-frame.component';
import { PhotoTileComponent } from '../../../shared/pictures/photo-tile.component';
import { shrinkPicture, sizeOf } from '../../../shared/pictures/shrink-picture';
import { PlatformService } from '../../../shared/platform-checks/platform.service';
import { playerText } from '../../../shared/player-text';
import { CameraPermissionService } from './camera-permission.service';

const acceptedTypes = ['image/jpg', 'image/jpeg', 'image/png'];
const largestDropMb = 2;
const shrinking = { scale: 0.3, quality: 0.5 };

const toMb = (bytes: number): number => Number((bytes / 1_048_576).toFixed(2));

/** Takes one picture of a document: with the camera, from the player's files, or dropped on the page. */
@Component({
  selector: 'tq-upload-img-verification',
  templateUrl: './upload-img-verification.component.html',
  styleUrl: './upload-img-verification.component.css',
  imports: [DragAndDropDirective, PhotoFrameComponent, PhotoTileComponent, TranslatePipe],
})
export class UploadImgVerificationComponent {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly cameraPermissionService = inject(CameraPermissionService);
  private readonly dialogService = inject(DialogService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly isNative = inject(PlatformService).isNative();
  private readonly text = playerText();

  /** The prepared picture as data address. */
  readonly imgUrl1 = signal<string | undefined>(undefined);
  protected readonly fileName = signal('');
  protected readonly fileSizeInMb = signal(0);
  protected readonly infoMessage = this.text(
    'profile.document-verification.msg_invalid_size',
  ).replace('%s', String(largestDropMb));

  /** One mark for each picture that is being prepared. A picture whose mark is gone is dropped. */
  private readonly preparing = signal<symbol[]>([]);
  protected readonly loadingSpinner = computed(() => this.preparing().length > 0);

  /** For dropped files, which also have a largest size. */
  protected addFile(file: File): void {
    this.take(file, toMb(file.size) > largestDropMb ? this.infoMessage : undefined);
  }

  protected uploadPhotoPwa(input: HTMLInputElement): void {
    const file = input.files?.[0];
    // Otherwise the browser would not report the same file a second time.
    input.value = '';
    if (file) this.take(file);
  }

  protected openCordovaCamera(): Promise<void> {
    return this.takePhoto('camera');
  }

  protected openCordovaImagePicker(): Promise<void> {
    return this.takePhoto('photos');
  }

  /** Also drops what is still being prepared. */
  discardUploadedPhoto(): void {
    this.imgUrl1.set(undefined);
    this.fileName.set('');
    this.preparing.set([]);
  }

  private take(file: File, fault?: string): void {
    this.fileName.set(file.name);
    if (!acceptedTypes.includes(file.type)) void this.tell('Podržani formati: jpg, jpeg, png');
    else if (fault) void this.tell(fault);
    else void this.compressAndSetImageData(file);
  }

  private async takePhoto(source: PhotoRequest['source']): Promise<void> {
    try {
      // The phone itself asks for its pictures. Whoever has refused the camera can still choose one of them.
      if (source === 'camera' && !(await this.cameraPermissionService.requestPermission())) {
        throw new Error('The camera is not permitted');
      }
      const { base64String, format } = await this.nativeBridge.takePhoto({ source, quality: 100 });
      void this.compressAndSetImageData(`data:image/${format};base64,${base64String}`);
    } catch (error) {
      // The phone reports it in this way, too, when the player goes back without a photo.
      if (/cancel/i.test(String(error))) return;
      await this.tell(this.text(`identity-verification.no_${source}`));
    }
  }

  private async compressAndSetImageData(photo: Blob | string): Promise<void> {
    const mark = Symbol();
    const isWanted = () => this.preparing().includes(mark);
    this.preparing.update((marks) => [...marks, mark]);
    try {
      const picture = await shrinkPicture({ picture: photo, ...shrinking });
      if (!isWanted()) return;
      this.fileSizeInMb.set(toMb(sizeOf(picture)));
      this.imgUrl1.set(picture);
    } catch (error) {
      if (error instanceof MissingPart) throw error;
      if (isWanted()) void this.tell(this.text('identity-verification.unreadable'));
    } finally {
      this.preparing.update((marks) => marks.filter((other) => other !== mark));
    }
  }

  private async tell(message: string): Promise<void> {
    const header = this.text('profile.error');
    await this.dialogService.openAlert({ header, message, buttons: ['OK'] });
  }
}

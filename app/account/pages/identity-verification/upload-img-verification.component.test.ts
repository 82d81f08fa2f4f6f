/*
 * Runs the picture widget with a fake worker and stubbed dialogs, phone and view type. Pictures
 * come in by drop, by file input or from the phone, and each one that the widget accepts leaves a
 * function in the shared list "finish". A test calls these functions to decide when, and in which
 * order, the pictures are ready. The length of the list also shows how many pictures were accepted
 * at all.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { NativeBridge } from '../../../platform/native/native-bridge';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { nextTask } from '../../../shared/next-task';
import { toDataAddress } from '../../../shared/pictures/shrink-picture';
import { UploadImgVerificationComponent } from './upload-img-verification.component';

const megabyte = 1_048_576;
const formats = 'Podržani formati: jpg, jpeg, png';
/**
 * No translations are loaded, so the player is told the key itself, which has no "%s" to fill.
 */
const tooLarge = 'profile.document-verification.msg_invalid_size';

/** Ends the preparation of each picture, in the order in which they were chosen. */
let finish: (() => void)[];

/** The browser of the tests has no workers. This one gives the picture back as it is. */
class FakeWorker {
  onmessage?: (message: { data: Blob }) => void;

  postMessage({ picture }: { picture: Blob | string }): void {
    // The handler is looked up only when the test calls this function, so it may be set after
    // postMessage().
    finish.push(() => this.onmessage?.({ data: new Blob([picture]) }));
  }
  /**
   * A picture that is finished after this reaches nobody.
   */
  terminate(): void {
    this.onmessage = undefined;
  }
}

async function showWidget(nativeBridge: object = { isNative: () => false }) {
  // Each widget starts with an empty list. Entries of an earlier test would spoil the counts and
  // the indexes.
  finish = [];
  vi.stubGlobal('Worker', FakeWorker);
  const openAlert = vi.fn(async (_alert: { message: string }) => undefined);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DialogService, useValue: { openAlert } },
      { provide: NativeBridge, useValue: nativeBridge },
      { provide: ViewTypeService, useValue: { isViewTypeDesktop: () => true } },
    ],
  });
  const fixture = TestBed.createComponent(UploadImgVerificationComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const drop = (...files: File[]) => {
    // A plain Event can be given the files as its own property, whereas dataTransfer of a real
    // DragEvent is read-only.
    const event = new Event('drop', { cancelable: true });
    element
      .querySelector('tq-photo-tile')!
      .dispatchEvent(Object.assign(event, { dataTransfer: { files } }));
  };
  const choose = (file: File) => {
    const input = element.querySelector<HTMLInputElement>('#pwaphoto1')!;
    // The own property hides the input's real list, which a script cannot fill with a plain array.
    // It cannot be redefined, so a second call on the same input would throw.
    Object.defineProperty(input, 'files', { value: [file] });
    input.dispatchEvent(new Event('change'));
  };
  // Turns the part after the comma back into the content of the file. Without a picture this gives
  // an empty text.
  const picture = () => atob(fixture.componentInstance.imgUrl1()?.split(',')[1] ?? '');
  return { widget: fixture.componentInstance, element, drop, choose, picture, openAlert };
}

const photo = (content: BlobPart, type = 'image/jpeg') => new File([content], 'card.jpg', { type });

describe('UploadImgVerificationComponent', () => {
  // Exactly 2 MB still passes, since only more than the limit is refused. The limit holds for
  // dropped files but not for chosen ones. The GIF of 3 MB breaks both rules, yet only the format
  // is reported, because it is checked first.
  it.each([
    { way: 'drop', type: 'image/png', megabytes: 2, says: [] },
    { way: 'drop', type: 'image/png', megabytes: 2.01, says: [tooLarge] },
    { way: 'choose', type: 'image/png', megabytes: 2.01, says: [] },
    { way: 'drop', type: 'image/gif', megabytes: 0.1, says: [formats] },
    { way: 'drop', type: 'image/gif', megabytes: 3, says: [formats] },
    { way: 'choose', type: 'application/pdf', megabytes: 0.1, says: [formats] },
  ] as const)('$way $megabytes MB of $type', async ({ way, type, megabytes, says }) => {
    const { openAlert, ...page } = await showWidget();

    page[way](photo(new Uint8Array(megabytes * megabyte), type));

    // Nothing is awaited here: the alert and the handover to the worker both happen while the
    // event is still being handled.
    expect(openAlert.mock.calls.map(([{ message }]) => message)).toEqual(says);
    expect(finish).toHaveLength(says.length === 0 ? 1 : 0);
  });

  const taken = async () => ({ format: 'jpeg', base64String: '/9j/' });
  // The widget looks for "cancel" in the error and then stays silent. The text of the refusal
  // below lacks it and leads to an alert.
  const goneBack = () => Promise.reject(new Error('User cancelled photos app'));
  const refused = () => Promise.reject(new Error('User denied access to photos'));
  const noCamera = 'identity-verification.no_camera';
  const noPhotos = 'identity-verification.no_photos';
  // A refused camera stops only the camera. The row that loads a document still takes its photo
  // with the camera denied.
  it.each([
    { tap: 'pio.camera', result: 'a photo', takePhoto: taken, takes: 1, says: [] },
    { tap: 'pio.camera', result: 'the way back', takePhoto: goneBack, takes: 0, says: [] },
    { tap: 'pio.camera', result: 'refused', camera: 'denied', takes: 0, says: [noCamera] },
    { tap: 'pio.load-document', result: 'a photo', camera: 'denied', takes: 1, says: [] },
    { tap: 'pio.load-document', result: 'refused', takePhoto: refused, takes: 0, says: [noPhotos] },
  ])('$tap in the app: $result', async ({ tap, takePhoto = taken, camera, takes, says }) => {
    const { element, openAlert } = await showWidget({
      isNative: () => true,
      // Not yet granted, so the widget has to go on to the request, whose answer the row decides.
      checkCameraPermission: async () => 'prompt',
      requestCameraPermission: async () => camera ?? 'granted',
      takePhoto,
    });

    const buttons = [...element.querySelectorAll<HTMLElement>('.capture button')];
    buttons.find(({ textContent }) => textContent.trim() === tap)!.click();
    // The permission and the photo come through a chain of promises, which has to settle before
    // anything can be counted.
    await nextTask();

    expect(finish).toHaveLength(takes);
    expect(openAlert.mock.calls.map(([{ message }]) => message)).toEqual(says);
  });

  it('keeps the one of several pictures that is ready last', async () => {
    const { drop, picture } = await showWidget();
    drop(photo('first'), photo('second'));

    // The second picture is ready first. Both marks are still in place, so the first one then
    // replaces it.
    finish[1]();
    await vi.waitFor(() => expect(picture()).toBe('second'));
    finish[0]();
    await vi.waitFor(() => expect(picture()).toBe('first'));
  });

  it('drops a picture that is ready after the player has discarded it', async () => {
    const { widget, drop, picture } = await showWidget();
    drop(photo('unwanted'));
    // Removes the marks of all pictures in preparation, so the result that comes below is no
    // longer wanted.
    widget.discardUploadedPhoto();

    finish[0]();
    // The browser reads files one after the other. The second one begins after the unwanted one.
    for (const other of ['one', 'two']) await toDataAddress(photo(other));

    expect(picture()).toBe('');
  });
});

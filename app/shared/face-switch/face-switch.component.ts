import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { FaceService } from '../../platform/start-up/face.service';

/** Switches between the light and the dark theme; "on" is light. */
@Component({
  selector: 'tq-face-switch',
  templateUrl: './face-switch.component.html',
  imports: [TranslatePipe],
})
export class FaceSwitchComponent {
  private readonly faceService = inject(FaceService);

  protected readonly modeLightDark = toSignal(this.faceService.getBackgroundThemeFavSubject(), {
    requireSync: true,
  });

  protected toggle(): void {
    this.faceService.addOrRemoveBackgroundThemeFavorite(!this.modeLightDark());
  }
}

/*
 * Lays out the overview, the tags and the rooms as three groups of buttons and closes with the
 * choice behind the one that was pressed. Each entry carries its finished `LobbyChoice`, so the
 * template needs no cases. Nothing is applied here: whoever opened the dialog reads the choice and
 * acts on it.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import type { CasinoRoom, RoomTag } from '../../platform/casino/lobby';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';

/** What the player has chosen in the list of rooms. */
export type LobbyChoice =
  { type: 'home' } | { type: 'tag'; tag: RoomTag } | { type: 'room'; lobbyRoom: CasinoRoom };

/** A dialog with everything that a lobby can show. It returns a `LobbyChoice`. */
@Component({
  selector: 'tq-lobby-navigation-modal',
  template: `
    <tq-dialog-title [heading]="'choose_game' | translate" />
    <div class="scroll-y">
      @for (group of groups(); track $index) {
        <ul>
          @for (entry of group; track entry.code) {
            <li>
              <button
                type="button"
                class="radio-row"
                [class.selected]="entry.code === selected()"
                [attr.aria-current]="entry.code === selected()"
                (click)="choose(entry.choice)"
              >
                {{ entry.label }}
              </button>
            </li>
          }
        </ul>
      }
    </div>
  `,
  styleUrl: './lobby-navigation-modal.component.css',
  imports: [DialogTitleComponent, TranslatePipe],
})
export class LobbyNavigationModalComponent {
  /**
   * The modal that this component is drawn in, so closing it needs no reference from the opener.
   */
  private readonly dialog = inject(IonModalToken);

  readonly homeLabel = input('');
  readonly roomTags = input.required<RoomTag[]>();
  readonly lobbyRooms = input.required<CasinoRoom[]>();
  /** Code of a room or key of a tag; null for the overview. */
  readonly selected = input<string | null>(null);

  /**
   * The first group always has its single entry. Its code is null, like the default of `selected`,
   * so the overview is marked when no room or tag is chosen. `as const` keeps each `type` a
   * literal; as a plain string it would not fit `LobbyChoice`.
   */
  protected readonly groups = computed(() => [
    [{ code: null, label: this.homeLabel(), choice: { type: 'home' } as const }],
    this.roomTags().map((tag) => ({
      code: tag.roomTag,
      label: tag.roomTagLabel,
      choice: { type: 'tag', tag } as const,
    })),
    this.lobbyRooms().map((lobbyRoom) => ({
      code: lobbyRoom.code,
      label: lobbyRoom.label,
      choice: { type: 'room', lobbyRoom } as const,
    })),
  ]);

  protected choose(choice: LobbyChoice): void {
    // The choice becomes the `data` of the dismissal. Closing the dialog in another way brings no
    // choice.
    void this.dialog.dismiss(choice);
  }
}

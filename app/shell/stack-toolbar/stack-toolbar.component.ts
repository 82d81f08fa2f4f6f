import { Component, computed, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LobbyInfoMap } from '../../platform/casino/lobby-info';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { takeOverClick } from '../../shared/links/take-over-click';
import { SlotViewService } from '../nav-scroll-toolbar/slot-view.service';
import { SideMenuService } from '../side-menu/side-menu.service';

/** Two lines of three tiles. */
const slideSize = 6;

/** The sections as tiles at the top of the side menu, spread over as many slides as they need. */
@Component({
  selector: 'tq-stack-toolbar',
  templateUrl: './stack-toolbar.component.html',
  styleUrls: ['../../shared/scrolling/bullets.css', './stack-toolbar.component.css'],
  // Swiping through the slides must not move the side menu.
  host: { '(touchstart)': '$event.stopPropagation()' },
})
export class StackToolbarComponent {
  private readonly navController = inject(NavController);
  private readonly toolbarService = inject(ToolbarService);
  private readonly sideMenuService = inject(SideMenuService);
  protected readonly slotViewService = inject(SlotViewService);

  readonly toolbarStackConfig = input.required<ToolbarItem[]>();
  readonly lobbyInfoMap = input.required<LobbyInfoMap | undefined>();

  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');
  protected readonly shownSlide = signal(0);
  protected readonly slides = computed(() => {
    const tiles = this.toolbarStackConfig();
    return Array.from({ length: Math.ceil(tiles.length / slideSize) || 1 }, (_, slide) =>
      tiles.slice(slide * slideSize, (slide + 1) * slideSize),
    );
  });

  protected followScroll(): void {
    const { scrollLeft, clientWidth } = this.strip().nativeElement;
    this.shownSlide.set(Math.round(scrollLeft / clientWidth));
  }

  protected showSlide(slide: number): void {
    const { nativeElement } = this.strip();
    nativeElement.scrollTo({ left: slide * nativeElement.clientWidth });
  }

  protected isBetting({ type }: ToolbarItem): boolean {
    return type.includes('BETTING_');
  }

  protected navigate(tile: ToolbarItem, event: MouseEvent): void {
    if (!takeOverClick(event)) return;
    this.sideMenuService.close();
    if (tile.type === 'DEFAULT') {
      void this.navController.navigateForward(tile.url ?? '');
      return;
    }
    this.toolbarService.processToolbarNavigation(tile, this.lobbyInfoMap());
  }
}

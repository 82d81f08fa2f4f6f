import { createAnimation, menuController } from '@ionic/core/components';

const travelMs = 240;

/** The parts of the kit's menu that move. */
interface Menu {
  width: number;
  menuInnerEl: HTMLElement;
  backdropEl: HTMLElement;
}

/** The kit's own way takes longer and leaves the page behind the menu too bright. */
export function useMenuAnimation(): void {
  menuController.registerAnimation('overlay', ({ width, menuInnerEl, backdropEl }: Menu) => {
    const sheet = createAnimation()
      .addElement(menuInnerEl)
      // The shadow reaches further than the sheet.
      .fromTo('transform', `translateX(${-width - 48}px)`, 'none');
    const backdrop = createAnimation()
      .addElement(backdropEl)
      .fromTo('opacity', 0.01, 'var(--ion-backdrop-opacity)');
    return createAnimation().duration(travelMs).addAnimation([sheet, backdrop]);
  });
}

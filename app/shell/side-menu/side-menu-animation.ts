import { createAnimation, menuController } from '@ionic/core/components';

const travelMs = 240;

/** The parts of the kit's menu that are animated. */
interface Menu {
  width: number;
  menuInnerEl: HTMLElement;
  backdropEl: HTMLElement;
}

/** Replaces the kit's own animation, which takes longer and darkens the page too little. */
export function useMenuAnimation(): void {
  menuController.registerAnimation('overlay', ({ width, menuInnerEl, backdropEl }: Menu) => {
    const sheet = createAnimation()
      .addElement(menuInnerEl)
      // The shadow is wider than the menu and must leave the screen too.
      .fromTo('transform', `translateX(${-width - 48}px)`, 'none');
    const backdrop = createAnimation()
      .addElement(backdropEl)
      .fromTo('opacity', 0.01, 'var(--ion-backdrop-opacity)');
    return createAnimation().duration(travelMs).addAnimation([sheet, backdrop]);
  });
}

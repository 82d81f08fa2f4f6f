import { Location } from '@angular/common';
import { ComponentRef, DestroyRef, Directive, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

interface View {
  ref: ComponentRef<unknown>;
  /** Path under which the way back finds it. */
  url: string;
}

/** The part of the kit's stack that is put right below; it is private there. */
interface Stack {
  views: View[];
  activeView?: View;
  getExistingView(route: ActivatedRoute): View | undefined;
  setActive(entering: View): Promise<unknown>;
}

@Directive({ selector: 'ion-router-outlet' })
export class PageStackDirective {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly outlet = inject(IonRouterOutlet, { self: true }) as unknown as {
    stackCtrl: Stack;
  };

  constructor() {
    const stack = this.outlet.stackCtrl;
    this.tellLayoutsApart(stack);
    this.keepPagesOfHistory(stack);
    this.followAddress(stack);
  }

  /**
   * The kit finds the screens of a stack by their address. All layouts stand at the same one, the
   * language, so the first layout would serve the pages of every other.
   */
  private tellLayoutsApart(stack: Stack): void {
    const findByAddress = stack.getExistingView;
    stack.getExistingView = (route) => {
      const views = stack.views.filter(({ ref }) => ref.componentType === route.component);
      return findByAddress.call(Object.create(stack, { views: { value: views } }) as Stack, route);
    };
  }

  /**
   * The router calls every step through the browser's history a replacement, and the kit drops the
   * last page then. It gets a spare entry to drop, so going forward and back finds pages as they were.
   */
  private keepPagesOfHistory(stack: Stack): void {
    const setActive = stack.setActive;
    stack.setActive = (entering) => {
      const last = stack.views.at(-1);
      if (last && this.router.currentNavigation()?.trigger === 'popstate') stack.views.push(last);
      return setActive.call(stack, entering);
    };
  }

  /**
   * A choice in the offer tree writes its path into the address without a navigation. The page takes the
   * path over, or the way back would find another one there.
   */
  private followAddress(stack: Stack): void {
    const readPath = () => this.location.path().split('?')[0];
    let path = readPath();
    let undo: (() => void) | undefined;
    const stop = this.location.onUrlChange(() => {
      const [view, former] = [stack.activeView, path];
      path = readPath();
      undo = undefined;
      if (view?.url !== former || this.router.currentNavigation()) return;
      view.url = path;
      undo = () => (view.url = former);
    });
    // A step through the history looks the same until it is told here: its navigation begins later.
    const steps = this.location.subscribe(() => undo?.());
    inject(DestroyRef).onDestroy(() => {
      stop();
      steps.unsubscribe();
    });
  }
}

/** Stacked pages: the ones left behind stay alive for the way back. */
export const PageStack = [IonRouterOutlet, PageStackDirective] as const;

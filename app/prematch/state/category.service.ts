import { Service } from '@angular/core';
import type { OfferCategory } from '../../platform/offer/offer-records';
import { OfferNode } from './offer-node';

type Nodes = OfferNode[] | undefined;

/** Marks nodes of the offer tree as open or chosen. The nodes are changed in place. */
@Service()
export class CategoryService {
  /**
   * Nodes for the categories that the operator has sent, and for all below them. They are
   * closed and not chosen.
   */
  mapExtendedCategories(categories: OfferCategory[]): OfferNode[] {
    return categories.map((category) => new OfferNode(category));
  }

  expandFirstCategory(nodes: Nodes): void {
    if (nodes?.[0]) nodes[0].expanded = true;
  }

  isNodeCategryExpanded(node: OfferNode): boolean {
    return node.expanded;
  }

  isNodeCategrySelected(node: OfferNode): boolean {
    return node.selected;
  }

  /** Unmarks all nodes except `kept` and those below it. */
  deselectNodeCategories(nodes: Nodes, kept: OfferNode): void {
    for (const node of nodes ?? []) {
      if (node.id === kept.id) continue;
      node.selected = false;
      this.deselectNodeCategories(node.children, kept);
    }
  }

  findNodeById(nodes: Nodes, id: string): OfferNode | undefined {
    for (const node of nodes ?? []) {
      const found = node.id === id ? node : this.findNodeById(node.children, id);
      if (found) return found;
    }
    return undefined;
  }

  /**
   * Compares the nodes themselves and not their ids, because leagues without a group have the same
   * group id in every sport.
   */
  findParentNode(nodes: Nodes, child: OfferNode): OfferNode | undefined {
    for (const node of nodes ?? []) {
      const found = node.children.includes(child)
        ? node
        : this.findParentNode(node.children, child);
      if (found) return found;
    }
    return undefined;
  }

  /** Whether the node or anything below it is chosen. */
  hasSelection(node: OfferNode): boolean {
    return node.selected || node.children.some((child) => this.hasSelection(child));
  }

  propagateSelectionDown(node: OfferNode): void {
    for (const child of node.children) {
      child.selected = node.selected;
      this.propagateSelectionDown(child);
    }
  }

  /**
   * Marks a parent as chosen exactly when all its children are. Only one sport at a time can have chosen
   * nodes. A node from outside the tree counts as one of another sport.
   */
  propagateSelectionUp(sports: OfferNode[], node: OfferNode): void {
    const parent = this.findParentNode(sports, node);
    if (parent) {
      parent.selected = parent.children.every(({ selected }) => selected);
      this.propagateSelectionUp(sports, parent);
      return;
    }
    if (!this.hasSelection(node)) return;
    for (const sport of sports) {
      if (sport.id === node.id) continue;
      sport.selected = false;
      this.propagateSelectionDown(sport);
    }
  }
}

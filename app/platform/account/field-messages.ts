import { signal, untracked } from '@angular/core';

/**
 * The operator's texts about the fields of a form, by field name. The form and its remote checks share one
 * object, and templates that read a text redraw when it changes.
 */
export class FieldMessages {
  private readonly texts = signal<Partial<Record<string, string>>>({});

  get(field: string): string {
    return this.texts()[field] ?? '';
  }

  set(field: string, text: string): void {
    // Forms are checked while they are drawn as well. Nothing may change then, and nothing does.
    if (untracked(() => this.get(field)) === text) return;
    this.texts.update((texts) => ({ ...texts, [field]: text }));
  }

  /** Takes over the texts of a refused form. Those of earlier checks go. */
  replace(texts: Partial<Record<string, string>>): void {
    this.texts.set(texts);
  }
}

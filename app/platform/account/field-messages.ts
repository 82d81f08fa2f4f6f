import { signal } from '@angular/core';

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
    this.texts.update((texts) => ({ ...texts, [field]: text }));
  }

  /** Takes over the texts of a refused form. Those of earlier checks go. */
  replace(texts: Partial<Record<string, string>>): void {
    this.texts.set(texts);
  }
}

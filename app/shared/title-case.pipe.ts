import { Pipe, PipeTransform } from '@angular/core';

/** Each word begins with a capital. Angular's own pipe would put 2 KB into the first download. */
@Pipe({ name: 'titlecase' })
export class TitleCasePipe implements PipeTransform {
  transform(text: string): string {
    return text.replace(
      /([\p{L}\d])(\S*)/gu,
      (_, first: string, rest: string) => first.toUpperCase() + rest.toLowerCase(),
    );
  }
}

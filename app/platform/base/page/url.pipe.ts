import { Pipe, PipeTransform } from '@angular/core';
import { toUrlSegment } from './url-segment';

@Pipe({ name: 'url' })
export class UrlPipe implements PipeTransform {
  transform(text: string): string {
    return toUrlSegment(text);
  }
}

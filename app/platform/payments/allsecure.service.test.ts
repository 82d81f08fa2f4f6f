import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../platform.fixture';
import { AllSecureService } from './allsecure.service';

it('sends each value as one part of the query, with the way back', () => {
  TestBed.configureTestingModule({ providers: providePlatform() });
  const service = TestBed.inject(AllSecureService);
  service.createDeposit(100.5, 'a&b=c', true, 'new', 'id').subscribe();

  const { request } = TestBed.inject(HttpTestingController).expectOne(() => true);

  const wayBack = encodeURIComponent(location.href);
  expect(request.url).toBe(
    `${location.origin}/ovix/allsecure/debit.json?amount=100.5&transactionToken=a%26b%3Dc&withRegister=true&cardKey=new&redirectUrl=${wayBack}`,
  );
  expect(request.headers.get('Idempotency-Key')).toBe('id');
});

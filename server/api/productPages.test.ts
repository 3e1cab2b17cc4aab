/*
 * Asks a running test server for the two answers a dish's page needs, by plain requests without
 * signing in: a first pickup day as JSON text, and a PDF sent as an attachment.
 */
import { expect, it } from 'vitest';
import { useServer } from '../testServer';

const { ask } = useServer();

it('names the first day on which a dish can be had', async () => {
  const { status, body } = await ask('/product/earliest-pickup-date/201?fromDate=2100-01-01T10:00:00.000Z');
  expect([status, typeof body]).toEqual([404, 'object']);
  const soon = await ask(`/product/earliest-pickup-date/201?fromDate=${new Date().toISOString()}`);
  expect(new Date(soon.body as string).getTime()).toBeGreaterThan(Date.now() - 60_000);
});

it('sends the heating guide of a dish, and no other file', async () => {
  const { headers, status } = await ask('/file-static/heating_instructions_201.pdf?tenantId=6');
  expect([status, headers['content-disposition']]).toEqual([
    200,
    'attachment; filename="heating_instructions_201.pdf"',
  ]);
  // The first name fits the pattern of a guide but finds no product. The second holds encoded
  // slashes, so it reaches the route as one name.
  for (const name of ['heating_instructions_7.pdf', '..%2F..%2Fpackage.json']) {
    expect((await ask(`/file-static/${name}`)).status).toBe(404);
  }
});

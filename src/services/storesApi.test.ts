import { beforeEach, expect, it, vi } from 'vitest';
import { fakeServer, refused } from './fakeServer';
import { session } from './session';
import { storesApi } from './storesApi';

const query = 'brand=brixo&geo=55.6761,12.5683&radius=100&per_page=20';
const reportGlobalError = vi.spyOn(session, 'reportGlobalError').mockImplementation(() => undefined);
beforeEach(() => reportGlobalError.mockClear());

it('asks the retail group with a token of its own for each request', async () => {
  let count = 0;
  const sent = fakeServer({
    'GET /api/norvane-api-provider/': () => `token-${++count}`,
    'GET /v2/stores': [{ id: 's1', distance_km: 1.2 }],
    'GET /v1/holidays': [],
  });
  const { data } = await storesApi.getShopsWithCoordinates('brixo', '55.6761,12.5683');
  await storesApi.getHolidays('2027-03-20', '2027-03-26');
  expect(data).toEqual([{ id: 's1', distance_km: 1.2 }]);
  expect(sent.map(({ query: { path }, headers }) => path ?? headers['Authorization'])).toEqual([
    `/v2/stores?${query}`,
    'JWT token-1',
    '/v1/holidays?startDate=2027-03-20&endDate=2027-03-26',
    'JWT token-2',
  ]);
  // The platform's own headers stay with the platform.
  expect(Object.keys(sent[1]!.headers).sort()).toEqual(['Authorization', 'Content-Type']);
});

it('leaves the retail group alone without a token', async () => {
  const sent = fakeServer({ 'GET /api/norvane-api-provider/': refused(403) });
  await expect(storesApi.getHolidays('2027-03-20', '2027-03-26')).rejects.toMatchObject({ response: { status: 403 } });
  expect(sent).toHaveLength(1);
  expect(reportGlobalError).toHaveBeenCalledOnce();
});

it('reports no failure of the retail group', async () => {
  fakeServer({ 'GET /api/norvane-api-provider/': 'token', 'GET /v2/stores': refused(500) });
  await expect(storesApi.getShopsWithCoordinates('brixo', '0,0')).rejects.toMatchObject({ response: { status: 500 } });
  expect(reportGlobalError).not.toHaveBeenCalled();
});

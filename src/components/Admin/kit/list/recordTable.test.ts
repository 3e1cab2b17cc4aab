/*
 * Mounts the record table with twelve records, two more than the default page holds, and counts
 * the body rows.
 */
import { enableAutoUnmount } from '@vue/test-utils';
import { afterEach, expect, it } from 'vitest';
import { openBackOffice } from '../../testBackOffice';
import RecordTable from './RecordTable.vue';

// Each case mounts a table of its own, which is taken down before the next one.
enableAutoUnmount(afterEach);

it.each([
  ['a page of them', undefined, 10],
  ['all of them where no pages are wanted', null, 12],
])('shows %s', async (_name, rowsPerPage, shown) => {
  const records = Array.from({ length: 12 }, (_, id) => ({ id }));
  const list = { records, found: records, state: 'loaded', search: '' };
  const { page } = await openBackOffice(RecordTable, {
    props: { list, columns: [{ key: 'id', title: 'Id' }], rowsPerPage },
  });
  expect(page.findAll('tbody tr')).toHaveLength(shown);
});

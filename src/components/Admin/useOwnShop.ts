import type { AdminDetails } from '@/domain/records/person';
import { replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';

/** The shop whose staff are signed in. A page that can't do without it leads to the sign-in when it isn't known. */
export function useOwnShop(): AdminDetails | null {
  const { adminDetails } = useStore().getters;
  if (!adminDetails) void replaceWith('/admin/login');
  return adminDetails;
}

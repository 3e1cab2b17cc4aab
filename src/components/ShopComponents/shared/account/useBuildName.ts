import { onMounted, ref } from 'vue';
import type { Ref } from 'vue';
import { phone } from '@/platform/phone';
import { getRepositoryInfo } from '@/services/repositoryInfo';

/** "vBrowser (1a2b3c4d)": what staff tell support on the telephone. The build is known a moment after the page opens. */
export function useBuildName(isUnknown: string): Readonly<Ref<string>> {
  const version = phone.present ? phone.version : 'Browser';
  const name = ref(`v${version} ()`);
  onMounted(async () => {
    const { GIT_COMMIT_SHOP, CommitId } = await getRepositoryInfo();
    name.value = `v${version} (${(GIT_COMMIT_SHOP || CommitId)?.slice(0, 8) || isUnknown})`;
  });
  return name;
}

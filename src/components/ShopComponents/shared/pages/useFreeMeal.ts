import { ref } from 'vue';
import type { Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { devazuzezuFreeMealService } from '@/services/devazuzezuFreeMealService';

/** Reads and switches the free meal of the one-time code that the page was started with. Without a code it does nothing. */
export function useFreeMeal(): {
  code: Ref<string>;
  isAvailable: Ref<boolean>;
  read: () => Promise<void>;
  /** The status shown afterwards is the one from before the switch. */
  change: (available: boolean) => Promise<void>;
} {
  const code = ref('');
  const isAvailable = ref(false);
  let customerRelationId: string | undefined;

  async function read(): Promise<void> {
    const otp = appconfig.devazuzezuOtp();
    if (!otp) return;
    code.value = otp;
    const { data } = await devazuzezuFreeMealService.getFreeMeal(otp);
    if (!data) return;
    customerRelationId = data.customerRelationId || customerRelationId;
    isAvailable.value = data.personalDetails?.free_meal === 0;
  }
  async function change(available: boolean): Promise<void> {
    await read();
    if (customerRelationId) await devazuzezuFreeMealService.setFreeMeal(customerRelationId, available);
  }
  return { code, isAvailable, read, change };
}

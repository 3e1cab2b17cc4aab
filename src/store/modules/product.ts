import { CONFIGURATION_STATE_TYPE } from '@/services/utils/steps';
import type { ProductState } from '../contracts/customer';
import { defineModule } from '../core';

/** For callers outside: a step of a product's wizard. Our wizards keep theirs in the address. */
export const product = defineModule<ProductState>({
  state: () => ({ persistedData: { configurationStep: 1 } }),
  getters: { configurationStep: ({ persistedData }) => persistedData.configurationStep },
  mutations: {
    UPDATE_CONFIGURATION_STEP({ persistedData }, { configurationStep: name, configurationSteps = [] }) {
      const position = name ? configurationSteps.indexOf(name) : 0;
      if (position < 0 && !Object.hasOwn(CONFIGURATION_STATE_TYPE, name!)) throw new Error('Bad configuration step.');
      // A known step that this product lacks leads to its first.
      persistedData.configurationStep = Math.max(position, 0) + 1;
    },
    INCREASE_CONFIGURATION_STEP: ({ persistedData }) => void persistedData.configurationStep++,
    DECREASE_CONFIGURATION_STEP: ({ persistedData }) => void persistedData.configurationStep--,
    RESET_CONFIGURATION_STEP: ({ persistedData }, { resetValue }) =>
      void (persistedData.configurationStep = resetValue),
  },
});

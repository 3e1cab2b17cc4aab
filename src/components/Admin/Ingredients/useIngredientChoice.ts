import { watch } from 'vue';
import { useRoute } from 'vue-router';
import { replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { hasRoomForBoth } from '../kit/page/useMasterDetail';
import { ingredientsRoot } from './useIngredientEditor';

/**
 * Keeps address and store together. Who comes back to the page finds the ingredient that was open last, whatever the
 * address says; from then on the address chooses. An ingredient that the server doesn't know leaves the page empty.
 */
export function useIngredientChoice(): void {
  const { getters, dispatch } = useStore();
  const route = useRoute();
  const selected = () => (getters.selectedIngredientId === -1 ? undefined : getters.selectedIngredientId);
  const inAddress = () => Number(route.params['ingredientId']) || undefined;
  const isHere = () => route.path.startsWith(ingredientsRoot.slice(0, -1));
  const choose = (ingredientId: number | undefined) => void dispatch('setSelectedIngredient', { ingredientId });

  const first = hasRoomForBoth() ? (selected() ?? inAddress()) : inAddress();
  if (first !== undefined && first === inAddress()) choose(first);
  // A new ingredient begins with its button.
  else void replaceWith(first === undefined ? ingredientsRoot : `${ingredientsRoot}${first}`);

  watch(inAddress, (id) => isHere() && choose(id));
  // After the form has closed: one of a deleted ingredient has nothing to ask.
  watch(
    () => getters.selectedIngredientId,
    (id) => id === -1 && inAddress() && void replaceWith(ingredientsRoot),
    { flush: 'post' },
  );
}

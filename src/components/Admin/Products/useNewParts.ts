/** New groups and configurations of a product: each is made once, also when the answer to a try is lost. */
import { originOf } from '@/domain/catalog/originOf';
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductConfiguration, ProductGroupRecord } from '@/domain/records/catalog';
import { useStore } from '@/store/core';
import { useEditorCatalog } from '../editorCatalog';
import { createOnce } from '../kit/form/createOnce';
import { useFreshCatalog } from '../useFreshCatalog';

type Kind = 'groups' | 'configurations';
type Part = Partial<ProductGroupRecord> | Partial<ProductConfiguration>;

/** Or the part that has taken its place since. */
export const findPart = <Name extends Kind>(
  catalog: ProductCatalog,
  kind: Name,
  productId: string,
  part: Parameters<typeof originOf>[0],
): NonNullable<ProductNode[Name]>[number] | undefined => {
  const parts: readonly NonNullable<ProductNode[Name]>[number][] =
    catalog.mapperWithDisabled.productMap[productId]?.[kind] ?? [];
  return parts.find(({ id }) => id === part.id) ?? parts.find((one) => originOf(one) === originOf(part));
};

type Found = { id: string };
type Make = (part: Part) => Promise<unknown>;

export interface NewParts {
  /** One part, which may be changed between two tries, as in a dialog. */
  one: (kind: Kind, productId: string) => Make;
  /** Any number of parts, which stay as they are. */
  several: (kind: Kind, productId: string) => Make;
}

export function useNewParts(): NewParts {
  const { dispatch } = useStore();
  const { read } = useFreshCatalog();
  const catalog = useEditorCatalog();
  const writes = {
    groups: {
      insert: (group: Part) => dispatch('insertProductGroup', group as Partial<ProductGroupRecord>),
      update: (groupId: string, groupData: Part) =>
        dispatch('updateProductGroup', { groupId, groupData: groupData as Partial<ProductGroupRecord> }),
    },
    configurations: {
      insert: (config: Part) => dispatch('insertProductConfiguration', config as Partial<ProductConfiguration>),
      update: (configId: string, configData: Part) =>
        dispatch('updateProductConfiguration', { configId, configData: configData as Partial<ProductConfiguration> }),
    },
  };

  function creation(kind: Kind, productId: string) {
    const parts = (): readonly (Found & { name: string })[] =>
      catalog.value.mapperWithDisabled.productMap[productId]?.[kind] ?? [];
    const known = new Set(parts().map(({ id }) => id));
    return {
      ...writes[kind],
      find: ({ name }: Part): Promise<Found | undefined> =>
        read(() => parts().find((part) => !known.has(part.id) && part.name === name)),
    };
  }
  return {
    one(kind, productId) {
      const { find, insert, update } = creation(kind, productId);
      return createOnce<Part, Found | undefined>({
        find,
        // The server doesn't answer with the id that a later change needs. So nothing is given back: then the part is
        // looked for first.
        create: async (part) => void (await insert(part)),
        update: (made, part) => update(made!.id, part),
      });
    },
    several(kind, productId) {
      const { find, insert } = creation(kind, productId);
      return createOnce<Part, Found | true>({ find, create: (part) => insert(part).then(() => true) });
    },
  };
}

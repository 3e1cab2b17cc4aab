/** The texts that a product has in each language, as the forms show them. */
import type { Field } from '../kit/form/fields';
import { productTextNames } from '@/services/localizationProductsService';
import type { LocalizationProductRecord, ProductTextName } from '@/services/localizationProductsService';

/**
 * The keys become the paths of the fields, in this order. The type demands a label for each text
 * name, so a new name without one doesn't compile.
 */
const labels: Record<ProductTextName, string> = {
  name: 'Name',
  shortName: 'Short name',
  displayName: 'Display name',
  unit: 'Unit',
  description: 'Description',
  descriptionShort: 'Description Short',
  descriptionTitle: 'Description Title',
  details: 'Details',
  metaDescription: 'Meta description',
  metaKeywords: 'Meta keywords',
};

export const textFields: Field<LocalizationProductRecord>[] = Object.entries(labels).map(([path, label]) => ({
  kind: 'text',
  path,
  label,
}));

/** Exactly what is sent back. */
export const recordOf = (texts: LocalizationProductRecord): LocalizationProductRecord =>
  Object.fromEntries(
    (['tenantId', 'productId', 'languageId', ...productTextNames] as const).map((name) => [name, texts[name]]),
  ) as LocalizationProductRecord;

/**
 * Gives true or the message. Null, undefined and mere blanks count as empty.
 */
const isFilled = (message: string) => (value: unknown) => String(value ?? '').trim() !== '' || message;
/**
 * Keyed by the path of the field; a text that is absent here, such as the description, may stay
 * empty.
 */
const required: Partial<Record<string, string>> = {
  name: 'Name is required!',
  shortName: 'Short name is required!',
  unit: 'Unit is required!',
  metaDescription: 'Meta description is required!',
  metaKeywords: 'Meta keywords are required!',
};

/** Of new texts; those that are there may be emptied. */
export const newTextFields: Field<LocalizationProductRecord>[] = textFields.map((field) => {
  const message = required[field.path];
  // Spread into a new object because textFields holds the same fields for stored texts: "Name"
  // becomes "Name*" here and stays "Name" there.
  return message ? { ...field, label: `${field.label}*`, rules: [isFilled(message)] } : field;
});

/**
 * Base of the catalog's objects, which carry the fields of the record they are made of. Its tag is not "Object", so
 * whoever watches plain records for changes leaves the large catalog alone.
 */
export class CatalogNode {
  get [Symbol.toStringTag](): string {
    return 'CatalogNode';
  }
}

/** The base, typed to have the fields of a record. */
export const nodeOf = <Fields extends object>() => CatalogNode as new () => Fields;

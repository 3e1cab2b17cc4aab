/** True when the value is fine, else what to tell the customer. */
export type FieldRule = (value: string) => true | string;

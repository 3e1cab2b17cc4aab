/** The deposit for thermo boxes, added to an order of hot food. */
export const heatBoxDefinition = Object.freeze({
  type: 'ReturnableItem',
  name: 'Depositum for termokasser',
  ean: '5710405560867',
  price: 200,
  unitType: 'order',
  quantity: 1,
} as const);

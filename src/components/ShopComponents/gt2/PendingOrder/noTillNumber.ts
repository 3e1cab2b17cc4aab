/** The order is paid, but the restaurant's till has no number for it. */
export const noTillNumber =
  'Noget gik desværre galt. Vis dette til personalet i restauranten og de vil hjælpe hurtigst muligt. Din ordre er gennemført.';

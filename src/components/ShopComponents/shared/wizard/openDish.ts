/** The dish that is open beside the basket, for what goes on around it. */
export interface OpenDish {
  complete: () => Promise<boolean>;
  giveUp: () => void;
}

let open: OpenDish | undefined;

/** Until it is told to stop. */
export function announceOpenDish(dish: OpenDish): () => void {
  open = dish;
  return () => void (open = open === dish ? undefined : open);
}

/** Brings it into the basket, or leads to what it lacks and answers false. Without one there is nothing to do. */
export const completeOpenDish = async (): Promise<boolean> => (open ? open.complete() : true);

/** The customer has gone: nobody is asked what becomes of it. */
export const giveUpOpenDish = (): void => open?.giveUp();

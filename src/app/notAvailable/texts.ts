/**
 * Danish wording for an app that is down for an update.
 */
export const appIsDown = {
  title: 'Appen er midlertidigt ikke tilgængelig',
  text: 'Vi er i gang med at opdatere appen, men er snart færdige. Vi beklager ulejligheden.',
};

import { reportUnhandledRejections } from './app/failures';

// Phones of some years ago lack it.
URL.canParse ??= (address, base) => {
  try {
    return Boolean(new URL(address, base));
  } catch {
    return false;
  }
};

// Reading the configuration may fail already, so the reporter stands before it is loaded.
reportUnhandledRejections();
void import('./app/start').then(({ start }) => start());
// A page's first date format takes a slow phone a tenth of a second: made while the application is on its way, it holds
// nobody up.
Intl.DateTimeFormat();

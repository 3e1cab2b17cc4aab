import { reportUnhandledRejections } from './app/failures';

// Reading the configuration may fail already, so the reporter stands before it is loaded.
reportUnhandledRejections();
void import('./app/start').then(({ start }) => start());
// A page's first date format takes a slow phone a tenth of a second: made while the application is on its way, it holds
// nobody up.
Intl.DateTimeFormat();

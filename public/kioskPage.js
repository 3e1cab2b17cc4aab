/**
 * A kiosk loads its page anew after each guest. Should that get lost on the way, the browser would show a page of its own
 * until staff come. So this asks for it until it is here; what stood there stays meanwhile.
 */
self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('fetch', (event) => {
  const { method, mode } = event.request;
  if (mode === 'navigate' && method === 'GET') event.respondWith(fetchPage(event.request));
});

async function fetchPage(request) {
  for (let pause = 200; ; pause = Math.min(2 * pause, 3000)) {
    try {
      return await fetch(request);
    } catch {
      await new Promise((end) => setTimeout(end, pause));
    }
  }
}

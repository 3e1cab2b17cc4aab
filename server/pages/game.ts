/** The campaign game, as a page that the shop frames: a wheel that gives a prize or nothing. */
import type { FastifyInstance } from 'fastify';
import { html, page, Html } from './page';

export function serveGame(app: FastifyInstance): void {
  /** `prize` is the id of the product to win; the tenant's setting holds the whole address. */
  app.get<{ Params: { prize?: string } }>('/stand-in/game/:prize?', (request, reply) => {
    const content = html`
      <p id="result" role="status">Tryk på hjulet og se, om du vinder.</p>
      <button id="spin" data-prize="${request.params.prize}">Drej hjulet</button>
      <button id="close" class="plain">Luk spillet</button>
      ${new Html(script)}
    `;
    return reply.type('text/html; charset=utf-8').send(page('Lykkehjulet', content));
  });
}

const script = `<script>
  const tell = (action, data) =>
    parent.postMessage(JSON.stringify({ type: 'leadfamly-campaign', action, data }), '*');
  const spin = document.getElementById('spin');
  spin.onclick = () => {
    const winner = !!spin.dataset.prize;
    spin.disabled = true;
    document.getElementById('result').textContent = winner ? 'Tillykke! Præmien ligger i din kurv.' : 'Ikke denne gang.';
    tell('game-state', { winner, bulkPrize: { value: spin.dataset.prize } });
  };
  document.getElementById('close').onclick = () => tell('close-game');
</script>`;

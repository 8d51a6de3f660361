const STYLE = `
  body { display: flex; font: 15px system-ui; color: white; }
  nav { width: 260px; padding: 12px; overflow: auto; }
  input { width: 100%; box-sizing: border-box; font: inherit; padding: 6px 8px; margin-bottom: 8px; }
  h2 { font-size: inherit; margin: 16px 8px 4px; color: #b9a5e8; }
  h2::first-letter { text-transform: uppercase; }
  a { display: block; padding: 4px 8px; border-radius: 6px; color: inherit; text-decoration: none; overflow-wrap: anywhere; }
  a:hover { background: #ffffff22; }
  a:focus { background: #7440e0; }
  iframe { flex: 1; border: 0; }
  pre { position: fixed; right: 0; bottom: 0; margin: 8px; pointer-events: none; text-align: right; }
`;

/**
 * Shows the names of all gallery entries by area, a frame with the selected entry, and the requests that this entry has
 * sent to the server.
 */
export function showGalleryList(areas: [area: string, names: string[]][]) {
  const style = document.createElement('style');
  style.textContent = STYLE;
  document.head.append(style);

  const frame = document.createElement('iframe');
  frame.name = 'shown';
  const requestsText = document.createElement('pre');
  addEventListener(
    'message',
    ({ data }: MessageEvent<string[]>) => (requestsText.textContent = data.join('\n')),
  );
  const links: HTMLAnchorElement[] = [];
  const parts = areas.map(([area, names]) => {
    const title = document.createElement('h2');
    title.textContent = area;
    const areaLinks = names.map((name) => {
      const link = document.createElement('a');
      link.textContent = name;
      link.href = `?open=${encodeURIComponent(name)}`;
      link.target = frame.name;
      link.onclick = () => (requestsText.textContent = '');
      return link;
    });
    links.push(...areaLinks);
    return [title, ...areaLinks];
  });
  const search = document.createElement('input');
  search.placeholder = 'Search';
  search.oninput = () => {
    for (const link of links) link.hidden = !link.text.toLowerCase().includes(search.value.toLowerCase());
  };
  const list = document.createElement('nav');
  list.append(search, ...parts.flat());
  document.body.append(list, frame, requestsText);
}

const STYLE = `
  body { display: flex; font: 15px system-ui; color: white; }
  nav { width: 260px; padding: 12px; overflow: auto; }
  input { width: 100%; box-sizing: border-box; font: inherit; padding: 6px 8px; margin-bottom: 8px; }
  a { display: block; padding: 4px 8px; border-radius: 6px; color: inherit; text-decoration: none; overflow-wrap: anywhere; }
  a:hover { background: #ffffff22; }
  a:focus { background: #7440e0; }
  iframe { flex: 1; border: 0; }
`;

/** All entries beside a frame that shows the chosen one. */
export function showList(paths: string[]) {
  const style = document.createElement('style');
  style.textContent = STYLE;
  document.head.append(style);

  const frame = document.createElement('iframe');
  frame.name = 'shown';
  const links = paths.sort().map((path) => {
    const link = document.createElement('a');
    link.textContent = path;
    link.href = `?open=${path}`;
    link.target = frame.name;
    return link;
  });
  const search = document.createElement('input');
  search.placeholder = 'Search';
  search.oninput = () => {
    for (const link of links) link.hidden = !link.text.toLowerCase().includes(search.value.toLowerCase());
  };
  const list = document.createElement('nav');
  list.append(search, ...links);
  document.body.append(list, frame);
}

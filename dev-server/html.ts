import { html } from 'hono/html'

type Content = ReturnType<typeof html>

/** A page of this server for a phone's browser; every value in it is escaped. */
export function htmlPage(title: string, content: Content | Content[], lang = 'zh-CN') {
  return html`<!doctype html>
    <html lang="${lang}">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover" />
        <title>${title}</title>
        <style>
          body {
            max-width: 680px;
            margin: 0 auto;
            padding: 24px 20px calc(40px + env(safe-area-inset-bottom));
            font:
              16px/1.7 -apple-system,
              'PingFang SC',
              'Noto Sans SC',
              'Noto Sans CJK SC',
              Roboto,
              'Microsoft YaHei',
              sans-serif;
            color: #1b2b2d;
            background: #fff;
            overflow-wrap: anywhere;
          }
          h1 {
            margin: 0 0 8px;
            font-size: 24px;
            line-height: 1.35;
          }
          h2 {
            margin: 28px 0 4px;
            font-size: 17px;
          }
          p {
            margin: 8px 0;
          }
          .note {
            color: #5d6b6d;
            font-size: 14px;
          }
          button {
            display: block;
            width: 100%;
            min-height: 48px;
            margin-top: 16px;
            border: 0;
            border-radius: 24px;
            font: inherit;
            font-weight: 600;
            color: #1b2b2d;
            background: linear-gradient(90deg, #86fff7, #6fe9ec);
          }
          button.plain {
            background: #edf1f1;
          }
        </style>
      </head>
      <body>
        <h1>${title}</h1>
        ${content}
      </body>
    </html>`
}

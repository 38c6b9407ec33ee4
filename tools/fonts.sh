#!/usr/bin/env bash
# Makes the fonts in content/resources/fonts anew: cuts the Noto fonts of Debian down to the characters that the game
# needs. Run it as root when a language joins; its result is kept in the repo, so that texts look the same everywhere.
set -euo pipefail
cd "$(dirname "$0")/../content/resources/fonts"
apt-get install -y --no-install-recommends fonts-noto-core fonts-noto-cjk fonttools >/dev/null
noto=/usr/share/fonts/truetype/noto

# The everyday characters of each East Asian language are those of its old national code.
characters=$(mktemp)
/usr/bin/python3 - >"$characters" <<'PYTHON'
tables = [("gb2312", 0xa1, 0xf8), ("big5", 0xa1, 0xc7), ("euc_jp", 0xa1, 0xd0), ("euc_kr", 0xb0, 0xc9)]
found = set()
for code, first, end in tables:
    for high in range(first, end):
        for low in range(0x40, 0xff):
            text = bytes([high, low]).decode(code, "ignore")
            if len(text) == 1 and ord(text) >= 0x2000: found.add(ord(text))
for first, end in [(0x2190, 0x2200), (0x2500, 0x2700), (0x3000, 0x3100), (0xff00, 0xfff0)]: found.update(range(first, end))
print(",".join("%X" % c for c in sorted(found)))
PYTHON

cut() { pyftsubset "$1" --no-hinting --notdef-outline --output-file="$2" "${@:3}"; }
cut $noto/NotoSans-Regular.ttf NotoSans-Regular.ttf --unicodes=20-2FF,300-36F,370-3FF,400-52F,1E00-1EFF,2000-206F,2070-214F --layout-features=mark,mkmk,ccmp,locl
cut $noto/NotoSansThai-Regular.ttf NotoSansThai-Regular.ttf --unicodes='*'
cut $noto/NotoSansArabic-Regular.ttf NotoSansArabic-Regular.ttf --unicodes=600-6FF,FE70-FEFF,25CC,200C-200F
cut /usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc NotoSansCJK-Regular.otf --font-number=2 --unicodes-file="$characters" \
  --layout-features= --drop-tables+=vhea,vmtx,VORG,BASE,GPOS,GSUB,GDEF
rm "$characters"

using static TinyJSON.Grammar.TokenStates;
using static TinyJSON.Grammar.Words;
using static TinyJSON.Grammar.WordStates;

namespace TinyJSON;

/// <summary>
/// The JSON parser's state tables: which bytes may follow in a token, and which words in a container. Everything else is an error.
/// </summary>
static class Grammar
{
    /// <summary>
    /// Between tokens (OK), in a string (ST), an escape (ES, U1-U4), a number (MI, ZE, IT, FX, FT, E1-E3),
    /// a keyword (T1-T4, F1-F5, N1-N4) or a comment (C1-C3).
    /// </summary>
    internal enum TokenStates : byte
    {
        __, OK, ST, ES, U1, U2, U3, U4, MI, ZE, IT, FX, FT, E1, E2, E3,
        T1, T2, T3, T4, F1, F2, F3, F4, F5, N1, N2, N3, N4, C1, C2, C3,
    }

    /// <summary>The kinds of token. Those up to STRING start a value; the rest are punctuation.</summary>
    internal enum Words : byte
    {
        __, ARRAY_BEGIN, OBJECT_BEGIN, INTEGER, FLOAT, NULL, TRUE, FALSE, STRING, ARRAY_END, OBJECT_END, COLON, COMMA,
    }

    /// <summary>
    /// The parser's state in a container. In a table: just opened (OE), after a key (CO), colon (OV), value (ON) or comma (KY). In an
    /// array: just opened (AE), after an element (AN) or comma (AV).
    /// </summary>
    internal enum WordStates : byte { __, OE, CO, OV, ON, KY, AE, AN, AV, CLOSE }

    /// <summary>
    /// The transition for one byte. Ended is the word that the byte terminates, and Mark the punctuation word that the byte itself is.
    /// </summary>
    internal readonly record struct Step(TokenStates Next, Words Ended, Words Mark);

    static readonly Step[] s_steps = MakeSteps();   // by state << 8 | byte

    public static Step After(TokenStates state, byte c) => s_steps[(int)state << 8 | c];

    public static WordStates After(WordStates state, Words word) => (state, word) switch
    {
        (OE or KY, STRING) => CO,
        (CO, COLON) => OV,
        (OV, <= STRING) => ON,
        (ON, COMMA) => KY,
        (OE or ON, OBJECT_END) => CLOSE,
        (AE or AV, <= STRING) => AN,
        (AN, COMMA) => AV,
        (AE or AN, ARRAY_END) => CLOSE,
        _ => WordStates.__,
    };

    static Step[] MakeSteps()
    {
        const string white = " \t\n\r\0", digits = "0123456789", hex = digits + "abcdefABCDEF";
        var text = string.Concat(Enumerable.Range(' ', 256 - ' ').Select(c => (char)c));
        var steps = new Step[32 * 256];

        void On(TokenStates state, string bytes, TokenStates next, Words ended = Words.__, Words mark = Words.__)
        {
            foreach (var c in bytes) steps[(int)state << 8 | c] = new Step(next, ended, mark);
        }

        // Numbers and keywords end with the byte that follows them.
        void OnEnd(TokenStates state, Words value)
        {
            On(state, white, OK, value);
            On(state, "/", C1, value);
            On(state, "}", OK, value, OBJECT_END);
            On(state, "]", OK, value, ARRAY_END);
            On(state, ",", OK, value, COMMA);
        }

        void OnKeyword(string keyword, TokenStates next, Words value)
        {
            var state = OK;
            foreach (var c in keyword)
            {
                On(state, c.ToString(), next);
                state = next++;
            }
            OnEnd(state, value);
        }

        On(OK, white, OK);
        On(OK, "{", OK, mark: OBJECT_BEGIN);
        On(OK, "}", OK, mark: OBJECT_END);
        On(OK, "[", OK, mark: ARRAY_BEGIN);
        On(OK, "]", OK, mark: ARRAY_END);
        On(OK, ":", OK, mark: COLON);
        On(OK, ",", OK, mark: COMMA);

        On(OK, "\"", ST);
        On(ST, text, ST);
        On(ST, "\"", OK, STRING);
        On(ST, "\\", ES);
        On(ES, "\"\\/bfnrt", ST);
        On(ES, "u", U1);
        On(U1, hex, U2);
        On(U2, hex, U3);
        On(U3, hex, U4);
        On(U4, hex, ST);

        On(OK, "-", MI);
        On(OK, digits, IT);
        On(OK, "0", ZE);
        On(MI, digits, IT);
        On(MI, "0", ZE);
        On(ZE, ".", FX);
        On(IT, digits, IT);
        On(IT, ".", FX);
        On(IT, "eE", E1);
        On(FX, digits, FT);
        On(FT, digits, FT);
        On(FT, "eE", E1);
        On(E1, "+-", E2);
        On(E1, digits, E3);
        On(E2, digits, E3);
        On(E3, digits, E3);
        OnEnd(ZE, INTEGER);
        OnEnd(IT, INTEGER);
        OnEnd(FT, FLOAT);
        OnEnd(E3, FLOAT);

        OnKeyword("true", T1, TRUE);
        OnKeyword("false", F1, FALSE);
        OnKeyword("null", N1, NULL);

        On(OK, "/", C1);
        On(C1, "*", C2);
        On(C2, white + text, C2);
        On(C2, "*", C3);
        On(C3, white + text, C2);
        On(C3, "*", C3);
        On(C3, "/", OK);
        return steps;
    }
}

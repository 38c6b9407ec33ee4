using System.Xml;

namespace Client.Tools.Xml;

/// <summary>A window's XML file, whose elements know their lines.</summary>
sealed class WindowSource : XmlDocument
{
    readonly Dictionary<XmlNode, int> _lines = [];
    readonly IXmlLineInfo _position;
    readonly string _file;

    /// <summary>Throws a FormatException with file and line. Document types are refused, and with them all outside entities.</summary>
    public WindowSource(string file, string text)
    {
        using var reader = XmlReader.Create(new StringReader(text),
            new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null, IgnoreComments = true });
        _file = file;
        _position = (IXmlLineInfo)reader;
        try
        {
            Load(reader);
        }
        catch (XmlException e)
        {
            // The reader's refusal of a document type has no line, and its advice is meant for programmers.
            var doctype = e.LineNumber == 0 ? text.IndexOf("<!DOCTYPE", StringComparison.Ordinal) : -1;
            throw doctype < 0 ? Mistake(Math.Max(e.LineNumber, 1), e.Message, e) : Mistake(text.AsSpan(0, doctype).Count('\n') + 1,
                "a document type isn't allowed", e);
        }
    }

    public override XmlElement CreateElement(string? prefix, string localName, string? namespaceURI)
    {
        var element = base.CreateElement(prefix, localName, namespaceURI);
        _lines[element] = _position.LineNumber;
        return element;
    }

    /// <summary>Runs one step of an element, and puts the element's file and line before the text of a mistake.</summary>
    public void Try(XmlNode element, Action step)
    {
        try
        {
            step();
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw Mistake(element, e.Message, e);
        }
    }

    public FormatException Mistake(XmlNode element, string reason, Exception? cause = null) => Mistake(_lines[element], reason, cause);

    FormatException Mistake(int line, string reason, Exception? cause) => new($"{_file}:{line}: {reason}", cause);
}

using System.Diagnostics.CodeAnalysis;
using System.Xml;
using Engine;

namespace Client.Tools.Xml;

/// <summary>A window's XML file, which knows the line of each element, and which attributes somebody has asked for.</summary>
sealed class WindowSource : XmlDocument
{
    /// <summary>Known attributes that nobody reads, because they have no effect.</summary>
    static readonly (string Tag, string Attribute)[] s_idle = [("btn", "clk_area"), ("item", "clk_area"), ("input", "type")];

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

    public override XmlAttribute CreateAttribute(string? prefix, string localName, string? namespaceURI) =>
        new Attribute(prefix, localName, namespaceURI, this);

    /// <summary>Logs each attribute that nobody has asked for: it is misspelt, or has no effect on its element.</summary>
    public void TellUnread()
    {
        foreach (var element in _lines.Keys)
            foreach (var attribute in element.Attributes!.OfType<Attribute>())
                if (attribute is { IsRead: false, NamespaceURI: "" } && !s_idle.Contains((element.Name, attribute.Name)))
                    Tell(element, $"the attribute \"{attribute.Name}\" has no effect on this <{element.Name}>: is it misspelt?");
    }

    /// <summary>Logs a mistake in spite of which the window opens.</summary>
    public void Tell(XmlNode element, string mistake) => Log.Error("ui", Mistake(element, mistake).Message);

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

    sealed class Attribute(string? prefix, string localName, string? namespaceURI, XmlDocument file)
        : XmlAttribute(prefix, localName, namespaceURI, file)
    {
        public bool IsRead { get; private set; }

        [AllowNull]
        public override string Value
        {
            get
            {
                IsRead = true;
                return base.Value;
            }
            set => base.Value = value;
        }
    }
}

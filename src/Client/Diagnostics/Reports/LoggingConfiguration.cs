using System.Security;
using System.Xml;
using Engine.Content;
using log4net.Config;
using log4net.Core;
using log4net.Repository.Hierarchy;

namespace Client.Diagnostics.Reports;

/// <summary>The logging library's loggers, as the built-in resource "log4net" sets them up. Until then they write nowhere.</summary>
static class LoggingConfiguration
{
    static volatile Hierarchy? s_loggers;

    /// <summary>Appenders of an earlier configuration still deliver what they hold.</summary>
    public static void Configure()
    {
        if (BuiltIn.Load<TextAsset>("log4net") is not { } asset) return;
        var xml = new XmlDocument();
        try
        {
            xml.LoadXml(asset.Text
                .Replace("{reports}", SecurityElement.Escape(Collectors.Reports))
                .Replace("{behaviourRelease}", SecurityElement.Escape(Collectors.BehaviourRelease))
                .Replace("{behaviourDevelopment}", SecurityElement.Escape(Collectors.BehaviourDevelopment)));
        }
        finally
        {
            BuiltIn.Unload(asset);
        }
        var loggers = new Hierarchy();
        XmlConfigurator.Configure(loggers, xml.DocumentElement!);
        s_loggers = loggers;
    }

    /// <summary>Writes the text as it is. Thread-safe.</summary>
    public static void Write(string logger, Level level, string text) =>
        s_loggers?.GetLogger(logger).Log(typeof(LoggingConfiguration), level, text, null);
}

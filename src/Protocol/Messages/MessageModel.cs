using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using ProtoBuf.Meta;

namespace Protocol.Messages;

/// <summary>Sets up the library that reads and writes messages.</summary>
static class MessageModel
{
    /// <summary>
    /// The first use of a message type builds its serializer, and all types share one lock for that. By default a thread that has waited
    /// there for five seconds throws, which can happen when a slow machine makes all content at the first start.
    /// </summary>
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "It must hold before the first message, whichever program sends that")]
    internal static void WaitForOtherThreads() => RuntimeTypeModel.Default.MetadataTimeoutMilliseconds = int.MaxValue;
}

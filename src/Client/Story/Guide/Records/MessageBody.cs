/*
 * Carries a message's named parameters, by default an empty array and not null.
 */
namespace BTGuide.Plot;

sealed class MessageBody
{
    public KeyValuePair[] Params = [];
}

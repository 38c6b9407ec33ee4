using System.Collections;
using Client.App;
using Client.Common;
using Client.Data;

namespace Client.Services.Consent;

// The privacy notice, for players who aren't asked for consent.
static partial class CmpUtil
{
    /// <summary>Shows the server's notice and calls back when the player agrees; at once if one of its texts is missing.</summary>
    public static void ShowPolicyPop(Callback? callback)
    {
        var title = DataOp.GetUserPrivacyValueByKey("ui2_title");
        var content = DataOp.GetUserPrivacyValueByKey("ui2_content");
        var button = DataOp.GetUserPrivacyValueByKey("ui2_button");
        if (title == "" || content == "" || button == "")
        {
            PrivacyTrackLog("Error: Empty content from op_client_doc_privacy_policy");
            callback?.Invoke();
        }
        else MsgManager.Broadcast("PrivacyAsk:action_open",
            new Hashtable { ["m_ok_callback"] = callback, ["title"] = title, ["content"] = content, ["button"] = button });
    }
}

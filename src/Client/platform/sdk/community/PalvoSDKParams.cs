/*
 * Fills the Java parameter object that PalvoSDK.setSdkParams hands to the portal; each setter
 * writes straight through to it.
 */
namespace Client;

/// <summary>Who opens the community portal, and how it looks.</summary>
public sealed class PalvoSDKParams() : TessivObject(SdkBridge.New("com.tessiv.android.core.model.PalvoSDKParams"))
{
    /// <summary>The portal's looks.</summary>
    public enum SkinType
    {
        SKIN_Palvo,
        SKIN_VIOLET,
        SKIN_DARK,
        SKIN_LM,
        SKIN_CC_COL2,
    }

    public void setGameAccountId(string id) => mObject.Call("setGameAccountId", id);

    public void setSdkId(string id) => mObject.Call("setSdkId", id);

    public void setNickName(string name) => mObject.Call("setNickName", name);

    /// <summary>
    /// Crosses over as the enum's position, SKIN_Palvo as 0 up to SKIN_CC_COL2 as 4, so reordering
    /// or inserting members changes the skin shown.
    /// </summary>
    public void setSkinType(SkinType type) => mObject.Call("setSkinType", (int)type);

    public void setLandscape(bool landscape) => mObject.Call("setLandscape", landscape);

    public void setSessionkey(string key) => mObject.Call("setSessionkey", key);
}

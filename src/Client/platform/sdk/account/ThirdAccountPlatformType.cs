namespace Client;

/// <summary>The names under which the SDK knows the login types.</summary>
public static class ThirdAccountPlatformType
{
    public const string GUEST = "guest";
    public const string GAMECENTER = "applegamecenter";
    public const string GOOGLE_PLAY = "googleplus";
    public const string FACEBOOK = "facebook";
    public const string WECHAT = "wechat";
    public const string AMAZON = "amazon";
    public const string VK = "vk";
    public const string TWITTER = "twitter";
    public const string LINE = "line";
    public const string INSTAGRAM = "instagram";
    public const string TESSIV = "tessiv";
    public const string PHONE_NO = "phone_no";
    public const string EMAIL = "email";
    public const string TESSIVACCOUNT = "tessivaccount";
    public const string ALL_TYPE = "all_type";

    // In the order of the login types, from 1.
    private static readonly string[] s_names =
        [GUEST, GOOGLE_PLAY, TESSIV, EMAIL, FACEBOOK, PHONE_NO, WECHAT, AMAZON, VK, TWITTER, LINE, INSTAGRAM, TESSIVACCOUNT, GAMECENTER];

    /// <summary>Any other text gives <see cref="TessivLoginType.NONE"/>.</summary>
    public static TessivLoginType ToLoginType(string name) => (TessivLoginType)(Array.IndexOf(s_names, name) + 1);
}

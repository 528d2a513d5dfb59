namespace Client;

public static partial class ClientUtils
{
    /// <summary>Whether this is the version that a store is reviewing.</summary>
    public static bool IsReviewVersion() => LoginRules.IsReviewBuild(LoginRules.Config, VersionUtil.GetVersionNumber());
}

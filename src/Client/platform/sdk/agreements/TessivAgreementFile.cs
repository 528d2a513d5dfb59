namespace Client;

/// <summary>Agreements that are presented together, with their texts in the player's language.</summary>
public class TessivAgreementFile(ISdkObject? handle) : TessivObject(handle)
{
    public List<TessivAgreement> getAgreements() => TessivAgreement.ListOf(this);

    public string getLocalizedTitle() => CallText("getLocalizedTitle");

    public string getLocalizedCaption() => CallText("getLocalizedCaption");

    public string getLocalizedActionSign() => CallText("getLocalizedActionSign");
}

/// <summary>A file that the player is asked to sign. Without a handle there is nothing to sign.</summary>
public sealed class TessivAgreementSigningFile(ISdkObject? handle) : TessivAgreementFile(handle);

/// <summary>A file that the player has signed.</summary>
public sealed class TessivAgreementSignedFile(ISdkObject? handle) : TessivAgreementFile(handle)
{
    public string getLocalizedActionRefuse() => CallText("getLocalizedActionRefuse");
}

/// <summary>The agreements that apply to the player.</summary>
public sealed class TessivAssignedAgreements(ISdkObject? handle) : TessivObject(handle)
{
    public List<TessivAgreement> getAgreements() => TessivAgreement.ListOf(this);
}

namespace Client;

/// <summary>The translations that the player has asked for in the open conversation.</summary>
/// <param name="changed">Runs when one is asked for, has come or has failed.</param>
public sealed class ChatTranslations(Action changed)
{
    /// <summary>Null while the answer is awaited.</summary>
    private readonly Dictionary<ChatMsg, string?> m_translateInfos = [];

    /// <summary>Until the platform has said that it has no translations.</summary>
    public bool IsOffered { get; private set; } = true;

    public bool IsAskedFor(ChatMsg message, out string? translation) => m_translateInfos.TryGetValue(message, out translation);

    public void Clear() => m_translateInfos.Clear();

    public void Translate(ChatMsg message)
    {
        if (!m_translateInfos.TryAdd(message, null))
            return;

        GameHelper.GetTranslator().translateText(new TessivTranslationSource(ClientUtils.ClearLinkImageRichText(message.GetMsg()) ?? ""),
            answer => End(message, answer.getByIndex(0).getText()), (error, _) => End(message, null, error));
        changed();
    }

    private void End(ChatMsg message, string? translation, TessivException? error = null)
    {
        if (!m_translateInfos.Remove(message))
            return;

        if (string.IsNullOrEmpty(translation))
        {
            Log.Warning("翻译失败");
            error ??= new TessivException();
            IsOffered = error.getCode() != TessivSDKConstant.ErrorCode.NotAvailable;
            ClientUtils.TellNotTranslated(error);
        }
        else
        {
            m_translateInfos[message] = translation;
        }

        changed();
    }
}

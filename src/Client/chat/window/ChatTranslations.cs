namespace Client;

/// <summary>The translations that the player has asked for in the open conversation.</summary>
/// <param name="changed">Runs when one is asked for, has come or has failed.</param>
public sealed class ChatTranslations(Action changed)
{
    private const int FailedText = 1981014;

    /// <summary>Null while the answer is awaited.</summary>
    private readonly Dictionary<ChatMsg, string?> m_translateInfos = [];

    public bool IsAskedFor(ChatMsg message, out string? translation) => m_translateInfos.TryGetValue(message, out translation);

    public void Clear() => m_translateInfos.Clear();

    public void Translate(ChatMsg message)
    {
        if (!m_translateInfos.TryAdd(message, null))
            return;

        GameHelper.GetTranslator().translateText(new TessivTranslationSource(ClientUtils.ClearLinkImageRichText(message.GetMsg()) ?? ""),
            answer => End(message, answer.getByIndex(0).getText()), (_, _) => End(message, null));
        changed();
    }

    private void End(ChatMsg message, string? translation)
    {
        if (!m_translateInfos.Remove(message))
            return;

        if (string.IsNullOrEmpty(translation))
        {
            Log.Warning("翻译失败");
            Tip.CreateTip(FailedText, Tip.TipStyle.Middle).Show();
        }
        else
        {
            m_translateInfos[message] = translation;
        }

        changed();
    }
}

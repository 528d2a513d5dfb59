/*
 * Builds a signed form for a complaint or a score and posts it to the configured service. Both
 * public paths start from CreateForm, add their own fields and end in Post, which signs, sends and
 * reads the reply. Every outcome reaches the caller through the RequestCallback, and failures pass
 * through Fail, which also logs them.
 */
namespace Client;

/// <summary>Posts complaints about players, and scores, straight to the report service that the settings name.</summary>
public sealed class TessivInGameReporting : Component
{
    private const string DefaultType = "1";

    private static TessivInGameReporting? s_instance;

    /// <param name="answered">Whether the service answered, even if with an error of its own.</param>
    public delegate void RequestCallback(bool answered, WebRequestReturn? reply);

    public static TessivInGameReporting shareInstance() => s_instance = s_instance.OrNull()
        ?? new SceneObject(nameof(TessivInGameReporting), TessivSDK.shareInstance().Object).Add<TessivInGameReporting>();

    public void ReportComplain(string targetId, string targetNickname, string content, RequestCallback? callback) =>
        ReportComplain(targetId, targetNickname, content, DefaultType, callback);

    public void ReportComplain(string targetId, string targetNickname, string content, string typeId, RequestCallback? callback)
    {
        var form = CreateForm(content, typeId);
        form["nickname"] = TessivSDK.shareInstance().getCharID();
        form["target_tessivid"] = targetId;
        form["target_nickname"] = targetNickname;
        Post("/complain/do", form, callback);
    }

    public void ReportScore(string content, int star, RequestCallback? callback) => ReportScore(content, star, DefaultType, callback);

    public void ReportScore(string content, int star, string typeId, RequestCallback? callback)
    {
        var form = CreateForm(content, typeId);
        form["star"] = $"{star}";
        Post("/score/do", form, callback);
    }

    /// <summary>
    /// Holds the fields common to both reports. The ordinal sorting also places fields added later,
    /// so the signature does not depend on the order in which callers fill the form. The timestamp
    /// is in milliseconds: 1.5 seconds after the epoch gives "1500".
    /// </summary>
    private static SortedDictionary<string, string> CreateForm(string content, string typeId) => new(StringComparer.Ordinal)
    {
        ["game_id"] = TessivSDK.shareInstance().getGameId(),
        ["tessivid"] = TessivSession.currentSession.getTessivId(),
        ["timestamp"] = $"{(long)Math.Round((Time.Clock.GetUtcNow() - DateTimeOffset.UnixEpoch).TotalMilliseconds)}",
        ["type_id"] = typeId,
        ["content"] = content,
    };

    private static void Post(string path, SortedDictionary<string, string> form, RequestCallback? callback)
    {
        // No key goes into the signature, so it is no secret.
        var signed = string.Join('&', form.Select(pair => $"{pair.Key}={TessivUrlHelper.UrlEncode(pair.Value)}"));
        // Added only after the signed text is built, so the signature does not cover itself. For a
        // score the text runs content, game_id, star, tessivid, timestamp, type_id, with
        // URL-encoded values, while the form keeps the plain ones.
        form["sign"] = TessivUrlHelper.GetMd5Hash(signed);
        Log.Info($"param: {signed}");
        Log.Info($"sign: {form["sign"]}");

        // The paths begin with a slash, so one at the end of the setting would be doubled.
        var service = GameSettings.Current.ReportUrl.TrimEnd('/');
        if (!Device.IsWebAddress(service))
        {
            MainThread.Post(() => Fail("No report service is set.", callback));
            return;
        }

        WebRequest.Post(service + path, form).Send(response =>
        {
            if (!response.IsSuccess)
            {
                Fail(response.Error, callback);
            }
            else if (SdkJson.Read<WebRequestReturn>(response.Text) is { } reply)
            {
                // True even when the reply carries an error, so callers must look at reply.error
                // before they count the report as accepted.
                callback?.Invoke(true, reply);
                Log.Info($"Received: {response.Text}");
            }
            else
            {
                Fail("The reply cannot be read.", callback);
            }
        });
    }

    private static void Fail(string? reason, RequestCallback? callback)
    {
        Log.Error($"Send Error: {reason}");
        callback?.Invoke(false, null);
    }

    /// <summary>The service's reply.</summary>
    public sealed class WebRequestReturn
    {
        public List<object?> data = [];
        /// <summary>
        /// Stays null when the reply has no such field.
        /// </summary>
        public Error? error;

        /// <summary>Why the service refused.</summary>
        public sealed class Error
        {
            public int code;
            public string message = "";
        }
    }
}

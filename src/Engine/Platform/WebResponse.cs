using System.Text;

namespace Engine;

/// <summary>How a <see cref="WebRequest"/> ended.</summary>
public sealed class WebResponse
{
    private readonly Dictionary<string, string> _headers = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The HTTP status; 0 if no answer came.</summary>
    public int Status { get; private set; }

    /// <summary>No answer came, it broke off, or it could not be stored.</summary>
    public bool IsNetworkError => NetworkError != null;

    /// <summary>The server answered with a status that is no success.</summary>
    public bool IsHttpError => !IsNetworkError && Status is < 200 or > 299;

    public bool IsSuccess => !IsNetworkError && !IsHttpError;

    /// <summary>What went wrong, or null.</summary>
    public string? Error => NetworkError ?? (IsHttpError ? $"HTTP {Status}" : null);

    /// <summary>The address after all redirects.</summary>
    public string FinalUrl { get; internal set; } = "";

    public IReadOnlyDictionary<string, string> Headers => _headers;

    /// <summary>The body, that of an error page too; empty for a download.</summary>
    public byte[] Bytes { get; internal set; } = [];

    public string Text => Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    internal string? NetworkError { get; set; }

    internal void Describe(HttpResponseMessage answer)
    {
        Status = (int)answer.StatusCode;
        FinalUrl = answer.RequestMessage?.RequestUri?.AbsoluteUri ?? FinalUrl;
        foreach (var (name, values) in answer.Headers.Concat(answer.Content.Headers))
            _headers[name] = string.Join(", ", values);
    }
}

/*
 * Asks the log's filter before composing, so that for a refused message the caller skips the
 * appends and never evaluates the interpolated values.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>The text of <see cref="Log.Info(ref InfoText)"/>, put together only if it will be written.</summary>
[InterpolatedStringHandler]
public ref struct InfoText
{
    private DefaultInterpolatedStringHandler _text;

    public InfoText(int literalLength, int formattedCount, out bool isWanted)
    {
        // Under the default filter, Warning (2), Log (3) is refused.
        IsWanted = isWanted = Log.IsAllowed(LogKind.Log);
        if (isWanted)
            _text = new DefaultInterpolatedStringHandler(literalLength, formattedCount);
    }

    internal bool IsWanted { get; }

    public void AppendLiteral(string value) => _text.AppendLiteral(value);

    public void AppendFormatted<T>(T value, int alignment = 0, string? format = null) => _text.AppendFormatted(value, alignment, format);

    /// <summary>
    /// Also gives back the rented buffer, so call it once per message.
    /// </summary>
    public override string ToString() => _text.ToStringAndClear();
}

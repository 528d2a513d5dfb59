using System.Globalization;

namespace Client;

/// <summary>A named event with an optional body and an optional type.</summary>
public readonly record struct Notification(string Name, object? Body = null, string? Type = null)
{
    /// <summary>
    /// The body as <typeparamref name="T"/>. Senders box ids and codes in whatever width they hold them, so any integer or enum
    /// converts to any other in which its value fits.
    /// </summary>
    /// <exception cref="InvalidCastException">The body is absent, of another kind, or out of range.</exception>
    public T BodyAs<T>()
    {
        if (TryGetBody<T>(out var body))
            return body;
        throw new InvalidCastException($"The body of \"{Name}\" ({Body?.GetType().Name ?? "none"}) is no {typeof(T).Name}.");
    }

    /// <summary>As <see cref="BodyAs{T}"/>, for notifications that come with different bodies or none.</summary>
    public bool TryGetBody<T>([System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out T body)
    {
        if (Body is T same)
        {
            body = same;
            return true;
        }

        body = default;
        var wanted = Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T);
        if (Body == null || !IsInteger(Body.GetType()) || !IsInteger(wanted))
            return false;

        try
        {
            var number = Convert.ChangeType(Body, System.Type.GetTypeCode(wanted), CultureInfo.InvariantCulture);
            body = (T)(wanted.IsEnum ? Enum.ToObject(wanted, number) : number);
            return true;
        }
        catch (OverflowException)
        {
            return false;
        }
    }

    // The type code of an enum is that of its underlying integer.
    private static bool IsInteger(Type type) => System.Type.GetTypeCode(type) is >= TypeCode.SByte and <= TypeCode.UInt64;
}

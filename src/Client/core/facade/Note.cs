using System.Runtime.CompilerServices;

namespace Client;

/// <summary>The name of a notification that the game sends to itself. It stands for its text wherever only the name matters.</summary>
public abstract class NotificationName(string name)
{
    public static implicit operator string(NotificationName name) => name.ToString();

    public override string ToString() => name;
}

/// <summary>Says that something has happened, and no more. Without a name of its own it has that of its field.</summary>
public sealed class Note([CallerMemberName] string name = "") : NotificationName(name);

/// <summary>Brings a <typeparamref name="TBody"/>, so the compiler knows what is sent and what is heard.</summary>
public sealed class Note<TBody>([CallerMemberName] string name = "") : NotificationName(name)
{
    /// <summary>Null where <typeparamref name="TBody"/> allows it.</summary>
    internal TBody BodyOf(Notification notification) =>
        notification.Body == null && default(TBody) is null ? default! : notification.BodyAs<TBody>();
}

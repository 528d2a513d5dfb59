using System.Reflection;

namespace Client.Framework;

/// <summary>The framework's singleton: made on first use from any thread, through a private constructor, and never destroyed.</summary>
public abstract class TSingleton<T> where T : class
{
    private static readonly Lock syslock = new();
    private static volatile T? _instance;

    public static T Instance => _instance ?? Create();

    private static T Create()
    {
        lock (syslock)
        {
            if (_instance != null)
                return _instance;

            var constructor = typeof(T).GetConstructor(BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)
                ?? throw new InvalidOperationException("class must contain a private constructor");
            return _instance = (T)constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, null, null);
        }
    }
}

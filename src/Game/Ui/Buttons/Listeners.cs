namespace Quendrix;

/// <summary>The listeners of one kind of event. A listener is taken off by its object, which stands for the first action it gave.</summary>
[NotCloned]
sealed class Listeners<T> where T : Delegate
{
    readonly Dictionary<object, T> first = new(ReferenceEqualityComparer.Instance);

    /// <summary>All listeners combined, in the order of subscription; null when there are none.</summary>
    public T? Call { get; private set; }

    public void Add(T? action)
    {
        if (action is null) return;
        if (action.Target is { } subscriber) first.TryAdd(subscriber, action);
        Call = (T)Delegate.Combine(Call, action);
    }

    public void Remove(object? subscriber)
    {
        if (subscriber is not null && first.Remove(subscriber, out var action)) Call = (T?)Delegate.Remove(Call, action);
    }
}

namespace Varnhold.Skerrywar;

/// <summary>Lets a routine wait for what somebody calls back with.</summary>
sealed class Answer<T> : IWait
{
    public bool Done { get; private set; }

    public T? value { get; private set; }

    public void Give(T given) => (value, Done) = (given, true);
}

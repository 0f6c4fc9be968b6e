namespace Proto;

/// <summary>One list of whole numbers inside a list of them.</summary>
public sealed class IntegerList
{
    public List<int> list = [];

    public static IntegerList WrapIntegerList(List<int> intList) => new() { list = intList };
}

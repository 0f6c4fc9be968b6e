namespace Varnhold;

/// <summary>A line that a module draws on the face of a cell. A neighbour has to draw the same one.</summary>
/// <param name="side">The direction of the face that the line lies on.</param>
/// <param name="extraString">A text that both lines have to share: lines with different texts never match.</param>
/// <param name="normalPrecision">How closely the normals of two matching lines have to agree: 10 tells tenths apart.</param>
/// <param name="name">What the line looks like from both sides of the face; written by <see cref="Claim"/>.</param>
public readonly record struct Edge(
    Vector3 v0, Vector3 v1, Vector3 normal, Vector3 side, string extraString = "", float normalPrecision = 10, string name = "")
{
    public Vector3 GetVertex(int index) => index == 0 ? v0 : v1;
}

namespace Engine;

/// <summary>A touch, as one of its two sides sees it.</summary>
/// <param name="Other">What is touched.</param>
/// <param name="Point">Where the two are deepest in each other.</param>
/// <param name="Normal">The direction out of the other collider.</param>
/// <param name="RelativeVelocity">How this side moved against the other before they hit.</param>
public readonly record struct Contact(Collider Other, Vector3 Point, Vector3 Normal, Vector3 RelativeVelocity);

/// <summary>For components that want to know what their object bumps into. At least one of the two moves freely then.</summary>
/// <remarks>
/// Told to the components on the body's object, or on the collider's if no body carries it, right after the physics step.
/// Either side may be switched off or destroyed there.
/// </remarks>
public interface IContactHandler
{
    /// <summary>Told when the two begin to touch.</summary>
    void OnContact(Contact contact);

    /// <summary>Told once a step while the two still touch, until they part or fall asleep.</summary>
    void OnContactStay(Contact contact) { }
}

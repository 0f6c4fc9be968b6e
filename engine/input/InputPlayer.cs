namespace Engine;

public sealed class InputPlayer;

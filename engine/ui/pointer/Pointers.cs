namespace Engine;

static class Pointers
{
    public static void Forget(SceneObject gone) { }
}

namespace Varnhold.Skerrywar;

/// <summary>The weapons of those who shoot and throw.</summary>
static class Marksmen
{
    /// <summary>Place of the bow, and of the hand that is raised for a throw, in the size of a usual soldier.</summary>
    static readonly Vector3 bow = new(0, 0.2f, 0), raisedHand = new(-0.07f, 0.36f, -0.02f);

    public static void GiveBow(SceneObject person, Shootable arrow, TrajectoryUtility flights, ArcherySettings[] settings,
        string looseSound)
    {
        var aimer = Place("Bow", bow);
        person.Add(aimer);
        person.Add(new LineOfSight());
        person.Add(new Archery
        {
            arrowTemplate = arrow, trajectoryCalculator = flights, settingsByLevel = settings, looseSound = looseSound,
            bowAimer = aimer.Transform, aimWeight = 1,
        });
    }

    /// <summary>Gives somebody two axes to throw, besides the one that he keeps.</summary>
    public static void GiveAxes(SceneObject person)
    {
        person.Add(new LineOfSight());
        person.Add(new AxeThrowing
        {
            throwingAxePrefab = Missiles.axe, trajectoryUtility = Flights.axe, attackSettings = Strengths.thrownAxe,
            throwRange = 3, ammo = 2,
        });
    }

    /// <param name="height">How much larger he is drawn than the common raider.</param>
    public static void GiveTorches(SceneObject person, float height)
    {
        var hand = Place("Hand", raisedHand * height);
        person.Child("Figure/Picture")!.Add(hand);
        person.Add(new Arsonist { hand = hand.Transform });
    }

    static SceneObject Place(string name, Vector3 at)
    {
        var place = new SceneObject(name);
        place.Transform.LocalPosition = at;
        return place;
    }
}

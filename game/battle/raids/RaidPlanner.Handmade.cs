using Varnhold.Skerrywar.RaidGeneration;
using Varnhold.Skerrywar.RaidPlanning;

namespace Varnhold.Skerrywar;

/// <remarks>This file is about raids that were laid out by hand. They only need places at the shore.</remarks>
sealed partial class RaidPlanner
{
    void Follow(RaidDef plan, SceneObject root)
    {
        var time = 0f;
        foreach (var planned in plan.waves)
        {
            var wave = New<Wave>("Wave", root);
            (wave.raid, wave.startTime, wave.shipSpread) = (raid, time, planned.duration);
            time += planned.timePadding;
            foreach (var ships in planned.shipGroups)
            {
                var group = New<ShipGroup>("Group", wave.Object);
                wave.AddShipGroup(group);
                foreach (var ship in ships.ships) group.AddLanding(Landing(ship, planned, group));
            }
            waves.Add(wave);
        }
    }

    Landing Landing(ShipDef ship, WaveDef wave, ShipGroup group)
    {
        var landing = New<Landing>("Landing", group.Object);
        landing.Init(island);
        landing.shipTemplate = ship.shipPrefab;
        landing.launchOffset = wave.duration > 0 ? (ship.delayTime - wave.firstDelay) / wave.duration : 0;
        foreach (var part in ship.load)
        {
            var load = New<ShipLoad>("Load", landing.Object);
            (load.enemyKind, load.count) = (part.agentPrefab!.Get<VikingAgent>()!.reference, part.numAgents);
            landing.AddLoad(load);
        }
        return landing;
    }
}

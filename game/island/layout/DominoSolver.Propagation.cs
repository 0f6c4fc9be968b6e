namespace Varnhold;

/// <summary>Placing and removing pieces, and all that follows from it.</summary>
public sealed partial class DominoSolver
{
    enum Task : byte { Place, Settle, Remove }

    /// <summary>
    /// Pieces that are still to be placed or removed, the next one last. Consequences come before what was already waiting.
    /// </summary>
    readonly List<(Domino domino, Task task)> pending = [];

    bool isWorking;

    /// <summary>Makes a candidate of a piece, if the border of the grid and the rules let it stand.</summary>
    public bool TryAddCandidate(DominoType type, Int3 position, List<Domino> added)
    {
        var placement = type.placement;
        var bounds = placement.bounds;
        if (!Contains((Int3)bounds.Min + position) || !Contains((Int3)bounds.Max + position)) return false;
        foreach (var rule in type.allowPlacement)
            if (!rule.AllowPlacement(position, placement, this)) return false;
        foreach (var claim in placement.claims)
            if (!IsAllowed(claim, SlotAt(position + claim.pos))) return false;

        var domino = new Domino(type, position);
        foreach (var claim in placement.claims)
        {
            var slot = SlotAt(position + claim.pos);
            slot.AddCandidate(domino, claim);
            for (var i = 0; i < 8; i++) slot.corners[i].AddCandidate(i, claim.cornersInside[i]);
        }
        foreach (var rule in type.onCreated) rule.OnDominoAdded(domino, this);
        added.Add(domino);
        return true;
    }

    bool IsAllowed(Claim claim, Slot slot)
    {
        for (var i = 0; i < 8; i++)
        {
            var mode = slot.corners[i].mode;
            if (mode != CornerSlot.CornerMode.any && mode == CornerSlot.CornerMode.inside != claim.cornersInside[i]) return false;
        }
        const int down = 5;
        var isLowest = slot.position.y == 0;
        if (isLowest && claim.edges[down].Count > 0) return false;
        for (var side = 0; side < 6; side++)
        {
            if (slot.neighbours[side] is not null || (isLowest && side == down)) continue;
            if (isLowest ? !library.edgeModules.Matches(claim.keys[side], side) : claim.mode[side] != Claim.FaceMode.Outside) return false;
        }
        return true;
    }

    /// <summary>Whether each side of a piece still finds a candidate in the next cell that shows the same.</summary>
    public bool DominoFits(Domino domino)
    {
        foreach (var claim in domino.placement.claims)
        {
            var slot = SlotAt(domino.position + claim.pos);
            for (var side = 0; side < 6; side++)
                if (slot.neighbours[side] is { } next && next.CountShowing(WorldConstants.oppositeDirection[side], claim.keys[side]) == 0)
                    return false;
        }
        return true;
    }

    /// <summary>
    /// Puts a candidate where it belongs, with all consequences. False is a contradiction: only <see cref="Reset"/> helps
    /// then.
    /// </summary>
    /// <remarks>
    /// If a rule calls this, or <see cref="RemoveDomino"/>, while the consequences of
    /// another piece are being followed up, this one's are followed up with them.
    /// </remarks>
    public bool Place(Domino domino) => domino.state != Domino.State.idle || Follow(domino, Task.Place);

    /// <summary>Strikes a candidate, with all consequences.</summary>
    public bool RemoveDomino(Domino domino)
    {
        if (domino.state != Domino.State.idle) return true;
        domino.state = Domino.State.removing;
        removedCount++;
        return Follow(domino, Task.Remove);
    }

    bool Follow(Domino domino, Task task)
    {
        pending.Add((domino, task));
        if (isWorking) return true;
        isWorking = true;
        var isSound = true;
        while (isSound && pending.Count > 0)
        {
            var (next, what) = pending[^1];
            pending.RemoveAt(pending.Count - 1);
            var waiting = pending.Count;
            isSound = what switch
            {
                Task.Place => PlaceNow(next),
                Task.Settle => Settle(next),
                _ => RemoveNow(next),
            };
            // The list is worked off from its end, so the first consequence comes last in it.
            pending.Reverse(waiting, pending.Count - waiting);
        }
        pending.Clear();
        isWorking = false;
        return isSound;
    }

    bool Fail(string reason)
    {
        failed = true;
        message = reason;
        return false;
    }

    bool PlaceNow(Domino domino)
    {
        if (domino.state != Domino.State.idle) return true;
        var placement = domino.placement;
        domino.state = Domino.State.done;
        placedCount++;
        beach += placement.firstModule.beachValue;
        coins += placement.firstModule.houseValue;
        coinsPerLayer[domino.position.y] += placement.firstModule.houseValue;

        var isReached = false;
        if (trackNavigability && placement.navigable)
        {
            isReached = IsConnected(domino);
            navigableBounds = navigableBounds.Including(domino.worldNavigableBounds);
            openBounds = openBounds.Including(domino.worldNavigableBounds);
        }
        foreach (var claim in placement.claims)
        {
            var slot = SlotAt(domino.position + claim.pos);
            if (slot.hasDomino) return Fail("Place() slot.domino != null");
            slot.normal = claim.normal;
            if (trackNavigability) isReached = Explore(slot, claim, isReached);
            slot.domino = domino;
            filledPerLayer[slot.position.y]++;
            foreach (var other in slot.candidates)
                if (other is { state: Domino.State.idle }) RemoveDomino(other);
        }
        return Follow(domino, Task.Settle);
    }

    /// <summary>Whether soldiers get to a piece from where they are, or from a part of it that stands already.</summary>
    bool IsConnected(Domino domino)
    {
        foreach (var claim in domino.placement.claims)
        {
            if (!claim.anyNavigable) continue;
            var slot = SlotAt(domino.position + claim.pos);
            if (slot.state == Slot.State.Open) return true;
            for (var side = 0; side < 6; side++)
                if (claim.navigable[side] && claim.mode[side] == Claim.FaceMode.Internal
                    && slot.neighbours[side] is { state: not Slot.State.Unclear }) return true;
        }
        return false;
    }

    /// <summary>Notes that soldiers get to a cell, and to which other cells they get from there.</summary>
    bool Explore(Slot slot, Claim claim, bool isReached)
    {
        if (slot.state == Slot.State.Open)
        {
            slot.state = Slot.State.Navigable;
            openSlots.Remove(slot);
            isReached = true;
        }
        if (!isReached || !claim.anyNavigable) return isReached;
        slot.state = Slot.State.Navigable;
        for (var side = 0; side < 6; side++)
        {
            if (!claim.navigable[side] || claim.mode[side] == Claim.FaceMode.Internal) continue;
            if (slot.neighbours[side] is { hasDomino: false, state: Slot.State.Unclear } next) Open(next);
        }
        return true;
    }

    void Open(Slot slot)
    {
        slot.state = Slot.State.Open;
        openSlots.Add(slot);
    }

    /// <summary>Checks a piece once all other candidates have left its cells: whether it still fits, and what the rules say.</summary>
    bool Settle(Domino domino)
    {
        if (!DominoFits(domino)) return Fail("Place() !DominoFits(domino)");
        foreach (var rule in domino.type.onPlaced)
            if (!rule.OnPlaced(domino, this)) return false;
        return true;
    }

    bool RemoveNow(Domino domino)
    {
        foreach (var claim in domino.placement.claims)
        {
            var slot = SlotAt(domino.position + claim.pos);
            slot.candidateCount--;
            if (!LeaveSides(domino, slot, claim)) return false;
            LeaveCorners(slot, claim);
            if (slot.candidateCount == 0) return Fail("RemoveDomino()");
            if (slot is { candidateCount: 1, hasDomino: false } && LastOf(slot) is { state: Domino.State.idle } last)
                Follow(last, Task.Place);
        }
        foreach (var rule in domino.type.onRemoved)
            if (!rule.OnRemoved(domino, this)) return false;
        return true;
    }

    static Domino? LastOf(Slot slot)
    {
        foreach (var candidate in slot.candidates)
            if (candidate is { state: not Domino.State.removing }) return candidate;
        return null;
    }

    /// <summary>
    /// Takes a removed candidate off the sides of its cell. If it was the last to show a
    /// key, the next cell loses all candidates that need that key.
    /// </summary>
    bool LeaveSides(Domino domino, Slot slot, Claim claim)
    {
        for (var side = 0; side < 6; side++)
        {
            var key = claim.keys[side];
            var left = slot.CountDown(side, key);
            if (left > 1) continue;
            if (left == 1)
            {
                if (domino.type.onLast.Count > 0 && !TellLast(domino, slot, claim, side)) return false;
                continue;
            }
            if (slot.neighbours[side] is not { } next) continue;
            var opposite = WorldConstants.oppositeDirection[side];
            if (next.CountShowing(opposite, key) == 0) continue;
            foreach (var number in library.ClaimsShowing(opposite, key))
            {
                if (next.candidates[number] is not { } other) continue;
                if (other.state == Domino.State.done) return Fail("Place() !DominoFits(domino)");
                RemoveDomino(other);
            }
        }
        return true;
    }

    bool TellLast(Domino removed, Slot slot, Claim claim, int side)
    {
        foreach (var number in library.ClaimsShowing(side, claim.keys[side]))
        {
            if (slot.candidates[number] is not { state: not Domino.State.removing } last) continue;
            foreach (var rule in removed.type.onLast)
                if (!rule.OnLast(last, this, side, claim, slot)) return false;
            break;
        }
        return true;
    }

    /// <summary>
    /// Takes a removed candidate off the corners of its cell. If the cell can no longer
    /// have a corner solid, or open, the cells around that corner can't either.
    /// </summary>
    void LeaveCorners(Slot slot, Claim claim)
    {
        for (var i = 0; i < 8; i++)
        {
            var inside = claim.cornersInside[i];
            var corner = slot.corners[i];
            var wasUnclear = corner.GetState() == CornerSlot.CornerState.Unclear;
            if (corner.CountDown(i, inside)) RemoveWishes(corner, inside);
            if (wasUnclear && corner.GetState() == CornerSlot.CornerState.Inside) CheckView(corner);
        }
    }

    /// <summary>Strikes all candidates that want a corner solid, or all that want it open.</summary>
    void RemoveWishes(CornerSlot corner, bool inside)
    {
        if (!corner.HasWish(inside)) return;
        for (var i = 0; i < 8; i++)
        {
            var cell = corner.position - WorldConstants.cubeCornerCells[i];
            if (!Contains(cell)) continue;
            var slot = SlotAt(cell);
            foreach (var number in library.ClaimsWithCorner(i, inside))
                if (slot.candidates[number] is { state: Domino.State.idle } candidate) RemoveDomino(candidate);
        }
    }

    // The camera looks down at 30°, and what is ground has to be seen

    /// <summary>
    /// Checks the views that new solid ground closes: it hides what lies below and behind it. A hollow that has become too dark is filled.
    /// </summary>
    void CheckView(CornerSlot solid)
    {
        for (var ray = 0; ray < viewRays.rays.Count; ray++)
        {
            var points = viewRays.rays[ray].points;
            for (var i = 1; i < points.Length; i++)
            {
                var at = solid.position + points[i];
                if (at.y < 1 || !Contains(at)) break;
                var hidden = CornerSlotAt(at);
                if (!hidden.BlockRay(ray) || hidden.Openness >= openThreshold) continue;
                if (CornerSlotAt(at - new Int3(0, 1, 0)).GetState() != CornerSlot.CornerState.Inside) continue;
                if (hidden.GetState() == CornerSlot.CornerState.Unclear) RemoveWishes(hidden, inside: false);
                else if (hidden.GetState() == CornerSlot.CornerState.Outside) KeepViewOpen(hidden);
            }
        }
    }

    /// <summary>Keeps the views free that a hollow has left, since it can't be filled any more.</summary>
    void KeepViewOpen(CornerSlot hollow)
    {
        for (var ray = 0; ray < viewRays.rays.Count; ray++)
        {
            if (hollow.IsBlocked(ray)) continue;
            var points = viewRays.rays[ray].points;
            for (var i = 1; i < points.Length; i++)
            {
                var at = hollow.position - points[i];
                if (!Contains(at)) break;
                var between = CornerSlotAt(at);
                if (between.GetState() == CornerSlot.CornerState.Inside) break;
                if (between.GetState() == CornerSlot.CornerState.Unclear) RemoveWishes(between, inside: true);
            }
        }
    }
}

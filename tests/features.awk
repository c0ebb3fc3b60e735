# Reads classes and includes of the feature layer as `grep -n` prints them, and tells which of them tie features together.
#
# A feature is a folder of game/, or commonView. The files of game/command, game/controller and game/ itself count one by
# one: each belongs to the feature with which it stands in a circle, or else to none.

function featureOf(file,    names, depth) {
    depth = split(file, names, "/")
    if (names[1] != "game") return names[1]
    if (depth > 2 && names[2] != "command" && names[2] != "controller") return "game/" names[2]
    sub(/\.(h|cpp)$/, "", file)
    return "file " file
}
function isFolder(feature) { return feature !~ /^file / }

# What is there.

$3 ~ /^(class|struct) / {
    name = $3
    sub(/ final */, "", name)
    sub(/ *$/, "", name)
    sub(/.* /, "", name)
    bases = $0
    sub(/^[^:]*:[^:]*:[^:]*:/, "", bases)
    sub(/[{].*/, "", bases)
    gsub(/<.*>|public|protected|private|virtual|[A-Za-z]+::| /, "", bases)
    declaredIn[name] = declaredIn[name] $1 " "
    basesOf[name] = basesOf[name] bases ","
    next
}

{
    header = $3
    gsub(/^#include "|".*/, "", header)
    if (header ~ /_ui\.h$/) {
        if ($1 ~ /\.h$/) isPart[$1] = 1
        next
    }
    includes++
    user[includes] = featureOf($1)
    used[includes] = header
    line[includes] = "    " $1 ":" $2 " includes " header
    from = user[includes]
    to = featureOf(header)
    if (from != to && !((from, to) in reason)) {
        reason[from, to] = line[includes]
        neighbours[from] = neighbours[from] to "\n"
    }
}

# Parts of screens: headers with a layout, or with a class that derives from a node.

function findParts(    isNode, name, bases, i, count, headers, changed) {
    isNode["Node"] = 1
    do {
        changed = 0
        for (name in basesOf) {
            if (name in isNode) continue
            count = split(basesOf[name], bases, ",")
            for (i = 1; i <= count; i++) {
                if (!(bases[i] in isNode)) continue
                isNode[name] = changed = 1
                break
            }
        }
    } while (changed)
    for (name in isNode) {
        count = split(declaredIn[name], headers, " ")
        for (i = 1; i <= count; i++) isPart[headers[i]] = 1
    }
}

function refuseParts(    i, feature, found) {
    for (i = 1; i <= includes; i++) {
        feature = featureOf(used[i])
        if (!(used[i] in isPart) || feature == user[i] || feature == "game/utility" || !isFolder(feature)) continue
        print line[i]
        found = 1
    }
    if (!found) return 0
    print "These name a part of another feature's screens. Open a screen by its name (CommonLib/Openers.h); a piece that"
    print "several features show lies in game/utility; for one piece that somebody else places, a header with a function"
    print "that makes it is enough (game/LiBao/GiftPackBox.h)."
    return 1
}

# What features share knows none of them.

function refuseShared(    i, feature, found) {
    for (i = 1; i <= includes; i++) {
        feature = featureOf(used[i])
        if (user[i] != "game/utility" || feature == user[i] || !isFolder(feature)) continue
        print line[i]
        found = 1
    }
    if (!found) return 0
    print "game/utility is what features share, and knows none of them: what it asks, the owner registers"
    print "(LibaoCommonFunc::PackExtras), or the file belongs to that feature."
    return 1
}

# Circles: two features that reach each other.

# Remembers for everything that `start` reaches how far it is and whence the way there comes.
function search(start,    queue, first, last, at, next_, count, i) {
    queue[last = 1] = start
    distance[start, start] = 0
    for (first = 1; first <= last; first++) {
        at = queue[first]
        count = split(neighbours[at], next_, "\n")
        for (i = 1; i < count; i++) {
            if ((start, next_[i]) in distance) continue
            distance[start, next_[i]] = distance[start, at] + 1
            before[start, next_[i]] = at
            queue[++last] = next_[i]
        }
    }
}

function printWay(start, end) {
    if (start == end) return
    printWay(start, before[start, end])
    print reason[before[start, end], end]
}

function refuseCircles(    one, other, length_, shortest, a, b) {
    for (one in neighbours) if (isFolder(one)) search(one)
    for (one in neighbours) {
        for (other in neighbours) {
            if (one >= other || !((one, other) in distance) || !((other, one) in distance)) continue
            length_ = distance[one, other] + distance[other, one]
            if (shortest && length_ >= shortest) continue
            shortest = length_
            a = one
            b = other
        }
    }
    if (!shortest) return 0
    printWay(a, b)
    printWay(b, a)
    print "These close a circle between features: none of them could be understood or changed alone. Let one of them not"
    print "know the other: what it asks, the owner registers (ActivityOpener, QueueOwner, activeSkills::Source), host events"
    print "and login steps stand in their owner's folder, a change is told by a notification, a screen opens by its name,"
    print "and what both need lies in game/utility."
    return 1
}

END {
    findParts()
    failed = refuseParts()
    if (refuseShared()) failed = 1
    if (refuseCircles()) failed = 1
    exit failed
}
